#include "app/messages/Telegram.h"
#include "app/services/GameDefine.h"
#include "battle/combat/movement/AIMoveController.h"
#include "battle/combat/movement/BSpline.h"
#include "battle/combat/movement/MovementServiceLocator.h"
#include "battle/combat/movement/MovementServiceMediator.h"
#include "battle/combat/movement/PathMoveController.h"
#include "battle/combat/movement/SteeringBehavior.h"
#include "battle/entities/actor/Actor.h"
#include "core/ids/battle.h"

#include <gtest/gtest.h>

namespace {
// An actor that records its landings, and answers the first with a bounce if it is told to.
struct LandingActor : Actor {
    void OnEnabled() override {}

    bool HandleMessage(const Telegram& message) override
    {
        if (message.message != TelegramMessage::Actor::Grounded)
            return false;
        landings.push_back(message.dataVector.y);
        movement->AddForce({0, std::exchange(bounce, 0), 0});
        return true;
    }

    std::vector<float> landings;
    float bounce = 0;
};

// A stage from -10 to 10.
class Moving : public testing::Test {
protected:
    void SetUp() override
    {
        GameDefine::LeftRestrictPosition = 10;
        GameDefine::RightRestrictPosition = -10;
    }

    static AIMoveController* BodyAt(float x)
    {
        LandingActor* actor = SceneObject::Create("Actor")->Add<LandingActor>();
        actor->m_guid = {EntityType::Character, actor->InstanceId()};
        actor->transform->SetPosition({x, 0, 0});
        auto* body = actor->AddMovement<AIMoveController>();
        body->SetSteering(std::make_unique<AI::SteeringBehavior>(actor, AI::SteeringValues::OfFighters(), 150));
        body->SetMass(1);
        body->m_isFixedAxisZ = true;
        return body;
    }

    static LandingActor* ActorOf(const Movement* body) { return body->object->Get<LandingActor>(); }

    static void Step(Movement* body, int32_t frames)
    {
        for (int32_t i = 0; i < frames; ++i)
            body->LocalUpdate();
    }
};
} // namespace

TEST_F(Moving, EachLandingIsReportedOnceAndMayBounce)
{
    AIMoveController* body = BodyAt(0);
    LandingActor* actor = ActorOf(body);
    actor->bounce = 3;
    body->SetForce({0, 8, 0});
    EXPECT_NEAR(body->GravityWeightTime(), 8 / 19.6f, 1e-5f);
    Step(body, 300);
    ASSERT_EQ(actor->landings.size(), 2u);
    EXPECT_LT(actor->landings[0], actor->landings[1]);
    EXPECT_LT(actor->landings[1], 0);
    EXPECT_TRUE(body->isGrounded());
    EXPECT_EQ(body->position().y, 0);
}

TEST_F(Moving, TheStageAndTheDepthLimitAStep)
{
    struct Case {
        const char* what;
        float from;
        Vec3 step;
        float to;
    };

    const Case cases[] = {
        {"inside", 0, {1, 0, 0}, 1},
        {"into the left margin", 9, {0.95f, 0, 0}, 9},
        {"into the right margin", -9, {-0.95f, 0, 0}, -9},
        {"further out", 11, {1, 0, 0}, 11},
        {"back in", 12, {-1, 0, 0}, 11},
        {"off the line", 0, {1, 0, 2}, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        AIMoveController* body = BodyAt(c.from);
        Step(body, 1);
        body->AddTranslate(c.step);
        Step(body, 2);
        EXPECT_FLOAT_EQ(body->position().x, c.to);
        EXPECT_EQ(body->position().z, 0);
    }
}

TEST_F(Moving, AForceEndsAtItsThreshold)
{
    AIMoveController* body = BodyAt(0);
    body->SetForce({30, 0, 0});
    body->SetForceThreshold({2.1f, 0, 0});
    Step(body, 60);
    EXPECT_NEAR(body->position().x, 2.1f, 0.5f);
    EXPECT_EQ(body->velocity(), Vec3{});
}

TEST_F(Moving, OnlyBodiesOnTheGroundPushEachOther)
{
    AIMoveController* left = BodyAt(0.8f);
    AIMoveController* right = BodyAt(0);
    left->AgentSize = 0.5f;
    right->AgentSize = 0.6f;
    const auto push = [&] { return left->EnforceNonPenetrationConstraintInput(ActorOf(right)); };
    left->ActiveCollider(true);
    EXPECT_EQ(push(), Vec3{});
    right->ActiveCollider(true);
    EXPECT_NEAR(push().x, 0.3f, 1e-5f);
    right->SetForce({0, 1, 0});
    EXPECT_EQ(push(), Vec3{});
}

TEST_F(Moving, ARestoredFlightGoesTheSameWay)
{
    AIMoveController* body = BodyAt(0);
    body->m_gravityWeightTest = true;
    body->SetUseGravityWeight(true);
    body->SetGravityWeightValue(0.5f);
    body->SetForceDrag(4);
    body->SetForce({5, 9, 0});
    Step(body, 10);
    AIMoveControllerMemento saved;
    body->CreateMemento(saved);
    Step(body, 20);
    const Vec3 straight = body->position();

    body->SetForce({-7, 2, 0});
    Step(body, 90);
    body->SetMemento(saved);
    Step(body, 20);
    EXPECT_GT(straight.y, 0);
    EXPECT_EQ(body->position(), straight);
}

TEST_F(Moving, SteeringSpendsItsBudgetInOrder)
{
    AIMoveController* body = BodyAt(0);
    body->SetSpeed(4);
    AI::SteeringBehavior& steering = *body->steering();
    steering.targetEntity = ActorOf(BodyAt(1));
    body->SetDestination({5, 0, 0});
    EXPECT_NEAR(steering.Calculate().x, 150, 1e-3f);
    steering.FleeOn();
    EXPECT_NEAR(steering.Calculate().x, -150, 1e-3f);
}

TEST_F(Moving, AServiceEndsOnceAndIsReusedClean)
{
    AIMoveController* body = BodyAt(0);
    MovementServiceLocator* locator = MovementServiceLocator::Instance();
    MovementServiceMediator* mediator = MovementServiceMediator::Instance();
    std::vector<bool> results;
    const auto record = [&](bool success) { results.push_back(success); };

    const auto walk = locator->GetDestination(ActorOf(body), {3, 0, 0}, 0.1f, record);
    walk->Offset = {1, 0, 0};
    EXPECT_TRUE(walk->Start());
    body->SetPosition({4, 0, 0});
    mediator->OnLateFrame();
    mediator->OnFrame();
    mediator->EndService(*walk, false);
    EXPECT_EQ(results, std::vector{true});

    // With the old offset this goal wouldn't count as reached.
    EXPECT_EQ(locator->GetDestination(ActorOf(body), {4, 0, 0}, 0.1f, record), walk);
    EXPECT_EQ(results, (std::vector{true, true}));
}

TEST(Path, AFollowerMovesBothWaysAlongIt)
{
    PathMoveController* follower = SceneObject::Create("Follower")->Add<PathMoveController>();
    EXPECT_EQ(follower->PathDir(), Vec3{});

    BSpline* path = SceneObject::Create("Path")->Add<BSpline>();
    for (float x : {0, 5, 10}) {
        path->m_controlPoints.push_back(SceneObject::Create("Point")->Add<BSplineControlPoint>());
        path->m_controlPoints.back()->transform->SetPosition({x, 0, 0});
    }
    ASSERT_TRUE(path->Initialize());
    EXPECT_EQ(path->maxLength(), 10);
    EXPECT_NEAR(path->Evaluate(0.5f).x, 5, 1e-4f);

    for (float x : {2, 8}) {
        follower->SetPosition({x, 1, 0});
        EXPECT_NEAR(follower->position().x, x, 0.01f);
    }
    const float before = follower->movedLength;
    follower->AddTranslate({-1, 0, 0});
    EXPECT_NEAR(follower->position().x, 7, 0.01f);
    EXPECT_LT(follower->movedLength, before);
}
