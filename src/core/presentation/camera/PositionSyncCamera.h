#pragma once
#include "engine/scene/Component.h"

// Places its object where the game's main camera is, once, at the start. No template has this component yet.
class PositionSyncCamera : public Component {
public:
    void OnStarted() override { SetSyncMainCamera(); }

    // Copies the main camera's position, rotation and scale, and its field of view if this object has a camera. Does
    // nothing when there is no main camera.
    void SetSyncMainCamera();

    FIELDS_OF(PositionSyncCamera, Component)
};
