#pragma once
#include "engine/scene/Component.h"

// Put this on a camera to swap left and right in its picture.
class MirrorCamera : public Component {
public:
    void OnCreated() override;

    bool isFlip = true;

    FIELDS_OF(MirrorCamera, Component, isFlip)
};
