#include "battle/combat/movement/PathMoveController.h"

#include "battle/combat/movement/BSpline.h"
#include "core/math/FloatCompare.h"
#include "engine/scene/Transform.h"

REGISTER(PathMoveController);

static float StagePathLength()
{
    return BSpline::Instance() ? BSpline::Instance()->maxLength() : 0;
}

// Returns the place that lies so far along the stage's path.
static Vec3 PlaceOnStagePath(float length)
{
    const float total = StagePathLength();
    return total > 0 ? BSpline::Instance()->Evaluate(length / total) : Vec3{};
}

// Returns how far along the stage's path its nearest place to `position` lies.
static float LengthOnStagePath(Vec3 position)
{
    return BSpline::Instance() ? BSpline::Instance()->FindClosetPosition(position) * StagePathLength() : 0;
}

Vec3 PathMoveController::PathDir() const
{
    return Normalize(PlaceOnStagePath(movedLength + 0.1f) - PlaceOnStagePath(movedLength));
}

void PathMoveController::MoveByPath(Vec3 translation)
{
    const Vec3 direction = PathDir();
    const Vec3 flat{translation.x, 0, translation.z};
    const float step = FloatCompare::LessThan(Dot(flat, direction), 0) ? -Length(flat) : Length(flat);
    const bool isStep = FloatCompare::GreaterThan(std::abs(step), 0);
    if (!isStep)
        movedLength = std::clamp(movedLength + step, 0.0f, StagePathLength());

    Vec3 place = PlaceOnStagePath(movedLength);
    if (isStep)
        place = place + direction * step;
    place.y = position().y + translation.y;
    if (isStep)
        movedLength = LengthOnStagePath(place);

    WritePosition(place);
    if (SquaredLength(offsetLocal) >= NegligibleSquaredLength)
        transform->SetLocalPosition(transform->LocalPosition() + offsetLocal);
}

void PathMoveController::SetPosition(Vec3 position)
{
    movedLength = LengthOnStagePath(position);
    const Vec3 place = PlaceOnStagePath(movedLength);
    WritePosition({place.x, position.y, place.z});
}

void PathMoveController::SetRotation(Quat rotation)
{
    const Vec3 direction = PathDir();
    if (direction != Vec3{})
        transform->SetRotation(Quat::Look(Dot(rotation, RotationRight) > 0.999999f ? direction : -direction));
}

float PathMoveController::Distance(const Movement* other) const
{
    if (!other)
        return 0;
    const auto* follower = dynamic_cast<const PathMoveController*>(other);
    return (follower ? follower->movedLength : LengthOnStagePath(other->position())) - movedLength;
}
