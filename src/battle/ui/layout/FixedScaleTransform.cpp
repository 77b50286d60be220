#include "battle/ui/layout/FixedScaleTransform.h"

REGISTER(FixedScaleTransform);

Vec3 FixedScaleTransform::CalculateScale() const
{
    const Vec3 outer = m_parent ? m_parent->LocalScale() : Vec3{};
    if (outer.x <= 0 || outer.y <= 0 || outer.z <= 0)
        return m_fixedScale;
    return {m_fixedScale.x / outer.x, m_fixedScale.y / outer.y, m_fixedScale.z / outer.z};
}

void FixedScaleTransform::ApplyFixedScale()
{
    const Vec3 scale = CalculateScale();
    if (SquaredLength(scale - transform->LocalScale()) >= 1e-10f)
        transform->SetLocalScale(scale);
}

void FixedScaleTransform::OnEnabled()
{
    if (m_isEnableApply)
        ApplyFixedScale();
}

void FixedScaleTransform::OnFrame()
{
    if (m_isUpdateApply)
        ApplyFixedScale();
}
