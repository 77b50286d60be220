#include "app/services/GameDefine.h"
#include "battle/entities/stage/MovingWallCenterPosition.h"
#include "engine/scene/SceneObject.h"

#include <gtest/gtest.h>

static Transform* StagePartAt(std::string name, float x, Transform* parent = nullptr)
{
    Transform* part = SceneObject::Create(std::move(name), parent)->transform;
    part->SetPosition({x, 0, 0});
    return part;
}

TEST(MovingWall, FollowsTheFightersWithinTheOuterWalls)
{
    Transform* colliders = StagePartAt("Colliders_30m", 0);
    MovingWallCenterPosition* wall = SceneObject::Create("Wall")->Add<MovingWallCenterPosition>();
    wall->m_leftWall = StagePartAt("Left", 0, wall->transform);
    wall->m_rightWall = StagePartAt("Right", 0, wall->transform);
    wall->SetWallDistance(5);
    wall->SetTarget(StagePartAt("A", 8), StagePartAt("B", 10));

    // A stage without outer walls is open.
    wall->OnStarted();
    wall->Translate();
    EXPECT_EQ(GameDefine::LeftRestrictPosition, 14);
    EXPECT_EQ(GameDefine::RightRestrictPosition, 4);

    StagePartAt("Left", 12, colliders);
    StagePartAt("RIGHT", -12, colliders);
    wall->OnStarted();
    wall->Translate();
    EXPECT_EQ(GameDefine::RightWallPosition, -12);
    EXPECT_EQ(GameDefine::LeftRestrictPosition, 12);
    EXPECT_EQ(GameDefine::RightRestrictPosition, 4);
}
