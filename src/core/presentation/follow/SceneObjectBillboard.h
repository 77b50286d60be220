#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// A billboard: gives its object the rotation of the game's camera, and shifts it along that camera's axes. No template
// has this component yet.
class SceneObjectBillboard : public Component {
public:
    void OnFrame() override;

    // Takes the offset back, because a pooled object may be placed elsewhere before it is enabled again.
    void OnDisabled() override;

    // Replaces the applied offset with the one for the current camera. OnFrame calls this too.
    void SetCameraOffset();

    // The offset in the camera's local space.
    Vec3 m_localOffsetFromCamera;

    FIELDS_OF(SceneObjectBillboard, Component, m_localOffsetFromCamera)

private:
    // The first camera that was current. The rotation keeps following it when another camera takes over.
    Ref<Camera> m_mainCamera;

    // The offset that is applied now, in world space.
    Vec3 m_cameraOffset;
};
