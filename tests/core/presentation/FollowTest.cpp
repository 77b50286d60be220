#include "core/ids/battle.h"
#include "core/ids/scenes.h"
#include "core/presentation/camera/GameCameras.h"
#include "core/presentation/follow/BetweenTransformFollow.h"
#include "core/presentation/follow/ChangePivot.h"
#include "core/presentation/follow/CharacterSpawnPoint.h"
#include "core/presentation/follow/SceneObjectBillboard.h"
#include "core/presentation/follow/TransformFollower.h"
#include "core/presentation/materials/ShadowDirection.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

namespace {
Transform* Place(const char* name, Vec3 position, Transform* parent = nullptr)
{
    Transform* place = SceneObject::Create(name, parent)->transform;
    place->SetLocalPosition(position);
    return place;
}

template <class T>
Ref<T> Add(Vec3 position)
{
    return Place("follower", position)->object->Add<T>();
}

void ExpectNear(Vec3 is, Vec3 expected)
{
    EXPECT_LT(Length(is - expected), 1e-4f) << is.x << ' ' << is.y << ' ' << is.z;
}
} // namespace

TEST(TransformFollower, StandsWhereItsTargetStands)
{
    Transform* target = Place("target", {1, 2, 3});
    const Ref<TransformFollower> follow = Add<TransformFollower>({9, 9, 9});
    follow->m_lockAxisY = true;
    follow->SetTarget(target, false);
    ExpectNear(follow->transform->Position(), {9, 9, 9});
    Application::Step();
    ExpectNear(follow->transform->Position(), {1, 9, 3});
    follow->SetTarget(target, true);
    ExpectNear(follow->transform->Position(), {1, 2, 3});
    follow->Remove();
    Application::Step();
    EXPECT_FALSE(follow);
}

TEST(BetweenTransformFollow, MovesWithTheMiddle)
{
    Transform *left = Place("left", {0, 0, 0}), *right = Place("right", {4, 0, 0}), *far = Place("far", {8, 6, 0});
    const Ref<BetweenTransformFollow> follow = Add<BetweenTransformFollow>({2, 1, 0});
    follow->m_lockAxisY = true;
    follow->SetTarget(left, right);
    Application::Step();
    ExpectNear(follow->transform->Position(), {2, 1, 0});
    follow->ChangeTarget(left, far);
    follow->m_addtionalOffset = {0, 5, 1};
    Application::Step();
    ExpectNear(follow->transform->Position(), {4, 1, 1});
    follow->SetTarget(left, far); // from where it is now
    follow->m_addtionalOffset = {};
    Application::Step();
    ExpectNear(follow->transform->Position(), {4, 1, 1});
}

TEST(ChangePivot, PutsANodeWhereTheParentIs)
{
    Transform* body = Place("body", {});
    Transform* foot = Place("foot", {1, -2, 0}, body);
    body->object->SetActive(false);
    body->object->Add<ChangePivot>()->nodeName = "foot";
    body->object->SetActive(true);
    ExpectNear(foot->Position(), {});
}

TEST(SceneObjectBillboard, FacesTheCameraFromItsPlace)
{
    const Ref<Camera> camera = SceneObject::Create("camera")->Add<Camera>();
    GameCameras::current = camera;
    const Ref<SceneObjectBillboard> board = Add<SceneObjectBillboard>({5, 0, 0});
    board->m_localOffsetFromCamera = {0, 0, 1};
    for (int32_t turn = 0; turn < 8; ++turn) {
        camera->transform->SetRotation(Quat::Euler(10, 45 * turn, 0));
        Application::Step();
        ExpectNear(board->transform->Position(), Vec3{5, 0, 0} + camera->transform->Forward());
        ExpectNear(board->transform->Forward(), camera->transform->Forward());
    }
    board->object->SetActive(false); // and is used again elsewhere
    board->transform->SetPosition({7, 0, 0});
    board->object->SetActive(true);
    Application::Step();
    ExpectNear(board->transform->Position(), Vec3{7, 0, 0} + camera->transform->Forward());
    board->m_localOffsetFromCamera = {};
    Application::Step();
    ExpectNear(board->transform->Position(), {7, 0, 0});
}

TEST(CharacterSpawnPoint, KnowsWhetherThereIsGround)
{
    Transform* floor = Place("floor", {0, -0.5f, 0}); // its top at 0
    floor->object->Add<BoxCollider>();
    const Ref<CharacterSpawnPoint> point = Add<CharacterSpawnPoint>({});
    EXPECT_TRUE(point->IsFallingPosition()); // the floor is no ground yet
    floor->object->layer = static_cast<int32_t>(GameDefine_Layer::Ground);
    EXPECT_FALSE(point->IsFallingPosition());
    point->SetPosition({0, 1.1f, 0});
    EXPECT_TRUE(point->IsFallingPosition());
}

TEST(ShadowDirection, IsGreyWithoutAStage)
{
    EXPECT_EQ(ShadowDirection::color().r, 0.5f);
    const Ref<ShadowDirection> stage = Add<ShadowDirection>({});
    stage->m_direction = {1, 0, 0};
    Application::Step();
    EXPECT_EQ(ShadowDirection::direction(), (Vec3{1, 0, 0}));
    DestroyNow(stage->object);
    EXPECT_EQ(ShadowDirection::direction(), Vec3{});
}
