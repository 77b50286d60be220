#include "app/widgets/UIDropZone.h"

REGISTER(UIDropZone);
