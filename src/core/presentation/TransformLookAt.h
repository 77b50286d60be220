#pragma once
#include "engine/Component.h"
#include "engine/Transform.h"

// Keeps its object turned to a target.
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
