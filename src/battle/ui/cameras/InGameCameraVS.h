#pragma once
#include "battle/ui/cameras/InGameCamera.h"

// The camera of a duel, which keeps both fighters in the picture.
class InGameCameraVS : public InGameCamera {};
