#pragma once
#include "engine/scene/Transform.h"

// Keeps its object at one size while a parent is scaled.
class FixedScaleTransform : public Component {
public:
    Vec3 CalculateScale() const;
    void ApplyFixedScale();

    void OnEnabled() override;
    void OnFrame() override;

    Vec3 m_fixedScale{1, 1, 1}; // the size that the object keeps, whatever the scale of its parent
    Ref<Transform> m_parent;

    // These choose when the scale is applied: in every frame, and whenever the object is shown.
    bool m_isUpdateApply = false;
    bool m_isEnableApply = false;
    FIELDS_OF(FixedScaleTransform, Component, m_fixedScale, m_parent, m_isUpdateApply, m_isEnableApply)
};
