// Whether a turn shows, and whether the fight is the same without it.
#include "battle/entities/visuals/DrawnBody.h"
#include "tests/battle/support/DrawnPlace.h"
#include "tests/battle/support/ScriptedFight.h"

#include <gtest/gtest.h>

namespace {
constexpr int32_t PassingFrame = 60;

// The left fighter rolls past the other one, and both turn.
FrameInputs RollPast(int32_t frame)
{
    return {.left = {frame < 35 ? 1.0f : 0.0f, frame == 5 ? AnimationState::Roll : AnimationState::None}};
}

std::unique_ptr<ScriptedFight> FightAtClosePlaces()
{
    auto fight = std::make_unique<ScriptedFight>();
    fight->Left().ResetPosition(fight->Right().position() + Vec3{2.2f, 0, 0});
    return fight;
}

// Where the drawn chest points to in the world.
Vec3 DrawnForward(const Character& fighter)
{
    Vec3 forward{0, 0, 1};
    for (const Transform* each = fighter.m_meshRoot; each; each = each->Parent()) {
        const auto drawn = each->DrawnLocal();
        forward = drawn.rotation * Scale(drawn.scale, forward);
    }
    return forward;
}

TEST(DrawnBody, ATurnLeadsPastTheCameraWithinAMoment)
{
    const auto fight = FightAtClosePlaces();
    const Character& fighter = fight->Left();
    int32_t turningFrames = 0;
    float nearestToCamera = 0;
    Vec3 last = DrawnForward(fighter);
    for (int32_t frame = 0; frame < PassingFrame; ++frame) {
        fight->Step(RollPast(frame));
        const Vec3 forward = DrawnForward(fighter);
        EXPECT_GT(Dot(forward, last), 0.5f) << "a jump in frame " << frame;
        turningFrames += std::abs(forward.x) < 0.99f;
        nearestToCamera = std::max(nearestToCamera, forward.z);
        last = forward;
    }
    EXPECT_GT(last.x, 0.99f);
    EXPECT_GT(nearestToCamera, 0.9f);
    EXPECT_GE(turningFrames, 6);
    EXPECT_LE(turningFrames, 11);
}

TEST(DrawnBody, WhoAppearsDoesNotComeDownFromTheAir)
{
    const ScriptedFight fight;
    const Transform* head = fight.Left().m_trBip001->FindBelow("Bip001 Head");
    EXPECT_NEAR(DrawnPlace(head).y, head->Position().y, 0.05f);
}

// Slate hauls the opponent back after the first blow.
TEST(DrawnBody, WhoIsPulledIsSeenOnTheWay)
{
    ScriptedFight fight({.left = Fighter::Slate});
    const Character& victim = fight.Right();
    fight.Left().ResetPosition(victim.position() + Vec3{2, 0, 0});
    float farthestStep = 0;
    float farthestDrawnStep = 0;
    float last = victim.position().x;
    float lastDrawn = last;
    for (int32_t frame = 0; frame < 60; ++frame) {
        fight.Step({.left = {0, frame == 2 ? AnimationState::Skill03 : AnimationState::None}});
        const Transform& root = *victim.m_meshRoot.Get();
        const Vec3 offset = root.DrawnLocal().position - root.LocalPosition();
        const float x = victim.position().x;
        const float drawn = x + (victim.transform->Rotation() * offset).x;
        farthestStep = std::max(farthestStep, std::abs(x - std::exchange(last, x)));
        farthestDrawnStep = std::max(farthestDrawnStep, std::abs(drawn - std::exchange(lastDrawn, drawn)));
    }
    EXPECT_GT(farthestStep, 0.6f);
    EXPECT_LT(farthestDrawnStep, 0.45f);
}

float DrawnX(const Transform* part)
{
    return DrawnPlace(part).x;
}

// A roll that ends inside the opponent is pushed out in one frame of the fight.
TEST(DrawnBody, WhoIsPushedOutOfTheOpponentIsSeenOnTheWayAlsoDuringABlow)
{
    for (const float gap : {1.4f, 1.9f}) {
        for (const bool strikes : {false, true}) {
            SCOPED_TRACE(fmt::format("{} m, {}", gap, strikes ? "with a blow" : "without a blow"));
            ScriptedFight fight;
            Character& fighter = fight.Left();
            fighter.ResetPosition(fight.Right().position() + Vec3{gap, 0, 0});
            bool isPushed = false;
            float farthestDrawnStep = 0;
            float last = fighter.position().x;
            float lastDrawn = last;
            for (int32_t frame = 0; frame < 60; ++frame) {
                fight.Step({.left = {0, frame == 5 ? AnimationState::Roll : AnimationState::None}});
                const float x = fighter.position().x;
                const float drawn = DrawnX(fighter.m_meshRoot);
                farthestDrawnStep = std::max(farthestDrawnStep, std::abs(drawn - std::exchange(lastDrawn, drawn)));
                if (std::abs(x - std::exchange(last, x)) < 0.5f)
                    continue;
                isPushed = true;
                if (strikes)
                    fighter.Attack(AnimationState::Combo, false);
            }
            EXPECT_TRUE(isPushed);
            EXPECT_LT(farthestDrawnStep, 0.45f);
        }
    }
}

// "Max mode" ends a roll at once, here inside the opponent.
TEST(DrawnBody, WhoIsPushedOutAsASkillBeginsIsSeenOnTheWay)
{
    ScriptedFight fight({.hasFullRage = true});
    const Character& fighter = fight.Left();
    fight.Left().ResetPosition(fight.Right().position() + Vec3{1.6f, 0, 0});
    float farthestStep = 0;
    float farthestDrawnStep = 0;
    float last = fighter.position().x;
    float lastDrawn = last;
    for (int32_t frame = 0; frame < 60; ++frame) {
        const bool isInside = fighter.IsRoll() && std::abs(last - fight.Right().position().x) < 0.2f;
        const AnimationState roll = frame == 5 ? AnimationState::Roll : AnimationState::None;
        fight.Step({.left = {0, isInside ? AnimationState::MaxModeSkill : roll}});
        const float x = fighter.position().x;
        const float drawn = DrawnX(fighter.m_meshRoot);
        farthestStep = std::max(farthestStep, std::abs(x - std::exchange(last, x)));
        farthestDrawnStep = std::max(farthestDrawnStep, std::abs(drawn - std::exchange(lastDrawn, drawn)));
    }
    EXPECT_GT(farthestStep, 0.6f);
    EXPECT_LT(farthestDrawnStep, 0.45f);
}

// Slate holds the opponent's body far from where the feet are for the fight.
TEST(DrawnBody, WhoIsLetGoFallsWhereTheBodyHung)
{
    ScriptedFight fight({.left = Fighter::Slate, .hasFullRage = true});
    const Character& victim = fight.Right();
    fight.Left().ResetPosition(victim.position() + Vec3{1, 0, 0});
    float lastHeld = 0;
    for (int32_t frame = 0; frame < 120 && (lastHeld == 0 || victim.HasCondition(ActorConditions::Catched)); ++frame) {
        if (victim.HasCondition(ActorConditions::Catched))
            lastHeld = DrawnX(victim.m_trBip001);
        fight.Step({.left = {0, frame < 60 ? AnimationState::Skill02 : AnimationState::EscapeSkill}});
    }
    ASSERT_NE(lastHeld, 0);
    EXPECT_FALSE(victim.HasCondition(ActorConditions::Catched));
    EXPECT_NEAR(DrawnX(victim.m_trBip001), lastHeld, 0.2f);
}

// For the fight, the opponent sits on the ground as soon as Slate lets go.
TEST(DrawnBody, WhoIsLetGoIsSeenFallingFromTheGrip)
{
    for (const bool isLeft : {true, false}) {
        SCOPED_TRACE(isLeft ? "the left fighter grabs" : "the right fighter grabs");
        ScriptedFight fight({.left = Fighter::Slate, .right = Fighter::Slate});
        const Character& victim = isLeft ? fight.Right() : fight.Left();
        fight.Left().ResetPosition(fight.Right().position() + Vec3{1, 0, 0});
        const Transform* head = victim.m_trBip001->FindBelow("Bip001 Head");
        const Transform* pelvis = victim.m_trBip001->FindBelow("Bip001 Pelvis");
        float farthestStep = 0;
        bool wasHeld = false;
        Vec3 lastHead;
        Vec3 lastPelvis;
        for (int32_t frame = 0; frame < 130; ++frame) {
            const PadInput grab{0, frame == 2 ? AnimationState::Skill02 : AnimationState::None};
            fight.Step(isLeft ? FrameInputs{.left = grab} : FrameInputs{.right = grab});
            const bool isHeld = victim.HasCondition(ActorConditions::Catched);
            const float step = std::max(Length(DrawnPlace(head) - std::exchange(lastHead, DrawnPlace(head))),
                                        Length(DrawnPlace(pelvis) - std::exchange(lastPelvis, DrawnPlace(pelvis))));
            if (wasHeld && !isHeld)
                farthestStep = std::max(farthestStep, step);
            wasHeld |= isHeld;
        }
        EXPECT_TRUE(wasHeld);
        EXPECT_LT(farthestStep, 0.2f);
    }
}

TEST(DrawnBody, WhoWasHeldWhenTheTimeWasUpBeginsTheNextRoundOnTheMark)
{
    ScriptedFight fight({.left = Fighter::Slate});
    const Character& victim = fight.Right();
    fight.Left().ResetPosition(victim.position() + Vec3{1, 0, 0});
    fight.Service().maxSyncFrame = 40;
    while (!fight.IsOver())
        fight.Step({.left = {0, AnimationState::Skill02}});
    fight.Tick();
    ASSERT_TRUE(victim.HasCondition(ActorConditions::Catched));
    fight.Service().SetEnableSync(false);
    fight.Service().Reset();
    fight.Tick();
    EXPECT_NEAR(DrawnX(victim.m_trBip001), victim.position().x, 0.1f);
}

// For the fight, whoever rolls or strikes on the ground stands in that frame.
TEST(DrawnBody, WhoRollsOrBreaksAwayOnTheGroundIsSeenGettingUp)
{
    for (const AnimationState button : {AnimationState::Roll, AnimationState::EscapeSkill}) {
        SCOPED_TRACE(NameOf(button));
        ScriptedFight fight({.hasFullRage = true});
        const Character& victim = fight.Right();
        const Transform* head = victim.m_trBip001->FindBelow("Bip001 Head");
        fight.Left().ResetPosition(victim.position() + Vec3{1.2f, 0, 0});
        float farthestStep = 0;
        bool hasLain = false;
        Vec3 last = DrawnPlace(head);
        for (int32_t frame = 0; frame < 90; ++frame) {
            const AnimationState attack = frame == 2 ? AnimationState::EscapeSkill : AnimationState::None;
            fight.Step({.left = {0, attack}, .right = {0, hasLain ? button : AnimationState::None}});
            hasLain |= victim.IsDown() && last.y < 0.4f;
            const float step = Length(DrawnPlace(head) - std::exchange(last, DrawnPlace(head)));
            if (hasLain)
                farthestStep = std::max(farthestStep, step);
        }
        EXPECT_TRUE(hasLain);
        EXPECT_GT(last.y, 1) << "the body still lies";
        EXPECT_LT(farthestStep, 0.8f);
    }
}

// Who holds the stick gets up right after the blow, and others do so from the ground.
TEST(DrawnBody, WhoGetsUpIsSeenFallingFirst)
{
    for (const float stick : {-1.0f, 0.0f}) {
        SCOPED_TRACE(stick);
        ScriptedFight fight({.hasFullRage = true});
        const Character& victim = fight.Right();
        const Transform* pelvis = victim.m_trBip001->FindBelow("Bip001 Pelvis");
        fight.Left().ResetPosition(victim.position() + Vec3{1.2f, 0, 0});
        float lowest = 1;
        float farthestStep = 0;
        float last = DrawnPlace(pelvis).y;
        for (int32_t frame = 0; frame < 90; ++frame) {
            fight.Step(
                {.left = {0, frame == 2 ? AnimationState::EscapeSkill : AnimationState::None}, .right = {stick}});
            const float height = DrawnPlace(pelvis).y;
            farthestStep = std::max(farthestStep, std::abs(height - std::exchange(last, height)));
            lowest = std::min(lowest, height);
        }
        EXPECT_LT(lowest, 0.4f);
        EXPECT_GT(lowest, 0) << "the body sinks into the ground";
        EXPECT_LT(farthestStep, 0.3f);
    }
}

TEST(DrawnBody, WhoBreaksAwayInTheAirIsSeenOnTheWayDown)
{
    ScriptedFight fight({.hasFullRage = true});
    const Character& victim = fight.Right();
    const Transform* pelvis = victim.m_trBip001->FindBelow("Bip001 Pelvis");
    fight.Left().ResetPosition(victim.position() + Vec3{1.7f, 0, 0});
    float farthestFall = 0;
    float farthestDrawnFall = 0;
    float last = 0;
    float lastDrawn = 0;
    for (int32_t frame = 0; frame < 90; ++frame) {
        const bool breaksAway = victim.position().y > 1 && frame % 4 < 2;
        fight.Step({.left = {0, frame == 2 ? AnimationState::Skill03 : AnimationState::None},
                    .right = {0, breaksAway ? AnimationState::EscapeSkill : AnimationState::None}});
        const float height = victim.position().y;
        const float drawn = DrawnPlace(pelvis).y;
        farthestFall = std::max(farthestFall, std::exchange(last, height) - height);
        farthestDrawnFall = std::max(farthestDrawnFall, std::exchange(lastDrawn, drawn) - drawn);
    }
    EXPECT_GT(farthestFall, 0.9f);
    EXPECT_LT(farthestDrawnFall, 0.45f);
}

TEST(DrawnBody, WhoIsPutSomewhereElseIsSeenThereAtOnce)
{
    ScriptedFight fight;
    const Character& fighter = fight.Left();
    fight.Step();
    fight.Left().ResetPosition(fighter.position() + Vec3{3, 0, 0});
    fight.Step();
    const Transform& root = *fighter.m_meshRoot.Get();
    EXPECT_LT(Length(root.DrawnLocal().position - root.LocalPosition()), 0.01f);
}

TEST(DrawnBody, TheFightIsTheSameWithoutIt)
{
    const auto hashes = [](bool isShown) {
        const auto fight = FightAtClosePlaces();
        for (const Character* fighter : {&fight->Left(), &fight->Right()})
            fighter->object->Get<DrawnBody>()->SetEnabled(isShown);
        std::vector<uint64_t> result;
        for (int32_t frame = 0; frame < PassingFrame + 90; ++frame) {
            FrameInputs inputs = RollPast(frame);
            if (frame > PassingFrame && frame % 4 == 0)
                inputs.left.action = AnimationState::Combo;
            fight->Step(inputs);
            result.push_back(fight->Hash());
        }
        return result;
    };
    EXPECT_EQ(hashes(true), hashes(false));
}

TEST(DrawnBody, ARollbackKeepsATurnThatIsPlayedAgainAndDropsOneThatIsNot)
{
    const auto fight = FightAtClosePlaces();
    const DrawnBody& body = *fight->Right().object->Get<DrawnBody>();
    int32_t frame = 0;
    while (frame < PassingFrame && (body.RemainingTurn() == 0 || body.RemainingTurn() > 0.7f))
        fight->Step(RollPast(frame++));
    const float remaining = body.RemainingTurn();
    ASSERT_GT(remaining, 0);

    constexpr int32_t Back = 8;
    const int32_t now = fight->Frame();
    fight->Restore(now - Back);
    EXPECT_EQ(body.RemainingTurn(), 0);
    for (int32_t again = frame - Back; again < frame; ++again)
        fight->Step(RollPast(again));
    EXPECT_EQ(body.RemainingTurn(), remaining);

    fight->Restore(now - Back);
    fight->Left().ResetPosition(fight->Right().position() + Vec3{4, 0, 0});
    for (int32_t again = 0; again < Back; ++again)
        fight->Step();
    EXPECT_EQ(fight->Frame(), now);
    EXPECT_EQ(body.RemainingTurn(), 0);
}
} // namespace
