#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

// Turns as the game's camera does, a little away from its place where that camera wants it.
class SceneObjectBillboard : public Component {
public:
    void OnFrame() override;
    void OnDisabled() override; // back to its place: it may get another before it is used again
    void SetCameraOffset();

    Vec3 m_localOffsetFromCamera; // along the camera's axes
    FIELDS_OF(SceneObjectBillboard, Component, m_localOffsetFromCamera)

private:
    Ref<Camera> m_mainCamera; // the first there was: it turns with that one
    Vec3 m_cameraOffset;      // as it is applied now
};
