#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "engine/scene/SceneObject.h"

class InGameCamera;

// Shows a wall on each side to which the camera doesn't scroll. A single wall trails the local fighter. No template has
// this component yet.
class CameraWallObject : public Component {
public:
    void OnCreated() override;
    void OnLateFrame() override;

    Ref<SceneObject> m_wallLeft;
    Ref<SceneObject> m_wallRight;

    // The distance of each wall from this object.
    float m_distance = 3.3f;

    FIELDS_OF(CameraWallObject, Component, m_wallLeft, m_wallRight, m_distance)

private:
    using CameraOneway = ids::InGameCamera_CameraOneway;

    void ShowWalls(CameraOneway mode);
    void Trail(Vec3 fighterPosition, Vec3 direction);

    Ref<InGameCamera> m_ingameCamera;

    // Starts as no mode at all, so that the first frame sets the walls.
    CameraOneway m_prevOneway = CameraOneway(-1);
};
