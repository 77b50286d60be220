#pragma once
#include "engine/Component.h"

// Starts where the game's main camera stands.
class PositionSyncCamera : public Component {
public:
    void OnStarted() override { SetSyncMainCamera(); }

    void SetSyncMainCamera();
    FIELDS_OF(PositionSyncCamera, Component)
};
