#include "core/presentation/TransformLookAt.h"

REGISTER(TransformLookAt);
