#pragma once
#include "app/ui/UIBase.h"
#include "engine/math/Math.h"

// The three points of a curve, in the world. Unless the template names them, they are the first three children.
// A point that is missing lies at the unit itself. No template has this component yet, and nothing calls its functions.
class UIUnit_CurvePoint : public UIBase {
public:
    Vec3 Point01() { return PositionOf(m_point01, 0); }

    Vec3 Point02() { return PositionOf(m_point02, 1); }

    Vec3 EndPoint() { return PositionOf(m_endPoint, 2); }

    Ref<Transform> m_point01;
    Ref<Transform> m_point02;
    Ref<Transform> m_endPoint;
    FIELDS_OF(UIUnit_CurvePoint, UIBase, m_point01, m_point02, m_endPoint)

private:
    Vec3 PositionOf(Ref<Transform>& point, size_t child);
};
