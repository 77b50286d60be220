#include "battle/entities/stage/MovingWallCenterPosition.h"

#include "app/services/GameDefine.h"
#include "battle/entities/stage/WallObject.h"
#include "core/math/FloatCompare.h"
#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"
#include "engine/scene/World.h"

REGISTER(MovingWallCenterPosition);

// A stage without walls is open to both sides.
static void ReadOuterWalls(const Transform& colliders)
{
    constexpr float farAway = 99999;
    std::vector<float> walls;
    for (const Transform* child : colliders.Children())
        if (StringExts::EqualsIgnoreCase(child->object->name, "left") ||
            StringExts::EqualsIgnoreCase(child->object->name, "right"))
            walls.push_back(child->Position().x);
    GameDefine::LeftWallPosition = walls.empty() ? farAway : std::ranges::max(walls);
    GameDefine::RightWallPosition = walls.empty() ? -farAway : std::ranges::min(walls);
}

void MovingWallCenterPosition::OnStarted()
{
    for (const WallObject* wall : object->FindAllBelow<WallObject>())
        wall->object->tag = StringDefine::MovingWallTag;
    if (const SceneObject* colliders = World::FindByName("Colliders_30m"))
        ReadOuterWalls(*colliders->transform);
}

void MovingWallCenterPosition::Translate()
{
    transform->SetPosition(GetCenterPosition(std::span<const Ref<const Transform>>(m_targets)));
    const float outerLeft = GameDefine::LeftWallPosition;
    const float outerRight = GameDefine::RightWallPosition;
    const float left = m_leftWall ? m_leftWall->Position().x : outerLeft;
    const float right = m_rightWall ? m_rightWall->Position().x : outerRight;
    GameDefine::LeftRestrictPosition = FloatCompare::GreaterThan(left, outerLeft) ? outerLeft : left;
    GameDefine::RightRestrictPosition = FloatCompare::LessThan(right, outerRight) ? outerRight : right;
}

void MovingWallCenterPosition::SetTarget(const BaseEntity* entity, const BaseEntity* enemy)
{
    m_targets = {};
    if (entity && enemy)
        SetTarget(entity->transform, enemy->transform);
}

static void SetWallOffset(Transform* wall, float x)
{
    if (wall)
        wall->SetLocalPosition({x, wall->LocalPosition().y, wall->LocalPosition().z});
}

void MovingWallCenterPosition::SetWallDistance(float distnaceX)
{
    SetWallOffset(m_leftWall, distnaceX);
    SetWallOffset(m_rightWall, -distnaceX);
}

void MovingWallCenterPosition::SetActive(bool active)
{
    object->SetActive(active);
}

void MovingWallCenterPosition::Remove()
{
    Destroy(object);
}
