#pragma once
#include "engine/scene/SceneObject.h"

// Parks its object far from the stage for the length of an intro shot. An animation's events call it. No template has
// this component yet.
class IntroCameraEffect : public Component {
public:
    void CameraStart();
    void CameraEnd();

    FIELDS_OF(IntroCameraEffect, Component)
    METHODS(IntroCameraEffect, CameraStart, CameraEnd)

private:
    Ref<Transform> m_parent;
};

// Keeps its object turned towards the current battle camera. No template has this component yet.
class LookAtTheCamera : public Component {
public:
    void OnFrame() override;

    FIELDS_OF(LookAtTheCamera, Component)
};
