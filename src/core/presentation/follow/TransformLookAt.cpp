#include "core/presentation/follow/TransformLookAt.h"

REGISTER(TransformLookAt);
