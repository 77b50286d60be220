#include "lobby/fighters/PreviewSceneRoot.h"

REGISTER(PreviewSceneRoot);
