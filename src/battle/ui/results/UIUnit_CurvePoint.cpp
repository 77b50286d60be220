#include "battle/ui/results/UIUnit_CurvePoint.h"

#include "engine/scene/Transform.h"

REGISTER(UIUnit_CurvePoint);

// --- Nothing calls these yet ---

Vec3 UIUnit_CurvePoint::PositionOf(Ref<Transform>& point, size_t child)
{
    if (!point && child < transform->Children().size())
        point = transform->Children()[child];
    return point ? point->Position() : transform->Position();
}
