#pragma once
#include "engine/graphics/Camera.h"

// What a skill's shot changes in the two render cameras, kept so that it can be put back.
struct CameraLook {
    // Either camera may be null.
    void Record(const Camera* main, const Camera* map);

    // Also hangs the cameras under `parent`, at scale 1.
    void Restore(Camera* main, Camera* map, Transform* parent) const;

    LayerMask characterCamMask = 0;
    Camera::Clear flags{};
    Color color;
    LayerMask mapCamMask = 0;
};
