#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

// Turns its object towards a target late in every frame. Keeps the last rotation when the target is gone. No template
// has this component yet.
class TransformLookAt : public Component {
public:
    void OnLateFrame() override
    {
        if (m_lookAtTarget)
            transform->LookAt(m_lookAtTarget->Position());
    }

    Ref<Transform> m_lookAtTarget;
    FIELDS_OF(TransformLookAt, Component, m_lookAtTarget)
};
