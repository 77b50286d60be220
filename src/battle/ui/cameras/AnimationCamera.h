#pragma once
#include "engine/scene/Component.h"

// A camera that a skill or an animation moves along a clip.
class AnimationCamera : public Component {
public:
    // The shot shows only the owner and their pets.
    bool camearaParentObjectOnly = false;
};
