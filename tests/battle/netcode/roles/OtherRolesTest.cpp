#include "battle/combat/projectiles/Projectile.h"
#include "battle/netcode/replay/NetCodeModel.h"
#include "battle/netcode/roles/NetCodeController_Practice.h"
#include "core/ids/netcode.h"
#include "core/pool/ObjectPoolManager.h"
#include "tests/battle/support/HeldPad.h"

#include <gmock/gmock.h>

namespace {
using SyncSimulation::NetCodeType;

// `number` 1 is the first input that a player can give, after those of the delay.
void ReceiveInput(void (NetCodeBase::*receive)(std::span<const NetCodeBase::InputData>), int32_t number,
                  float stick = 0)
{
    const int32_t frame = ScriptedFight::Service().delayBufferSize + number;
    const NetCodeBase::InputData input{.joystickDir = {stick, 0}, .syncFrame = frame};
    (ScriptedFight::Service().*receive)({&input, 1});
}

TEST(PracticeRole, TheOpponentKeepsToItsBehaviourAcrossTheWrap)
{
    ScriptedFight fight({.role = NetCodeType::Practice});
    fight.Service().maxSyncFrame = 30;
    NetCodeController_Practice::ChangePracticeAI(NetCodePracticeType::GuardOnly);
    fight.TickTimes(30);
    EXPECT_EQ(fight.Frame(), 0);
    EXPECT_TRUE(fight.Remote().IsGuard());
    while (fight.Frame() < 25) {
        fight.Tick();
        EXPECT_TRUE(fight.Remote().IsGuard()) << fight.Frame();
    }

    NetCodeController_Practice::IsPauseUpdate = true;
    fight.TickTimes(3);
    EXPECT_EQ(fight.Frame(), 25);
    EXPECT_THAT(fight.errors, testing::IsEmpty());
}

TEST(PracticeRole, TheOpponentRepeatsASkillThatCanBeFollowedUp)
{
    ScriptedFight fight({.right = Fighter::Ash, .role = NetCodeType::Practice});
    NetCodeController_Practice::ChangePracticeAI(NetCodePracticeType::Skill1Only);
    fight.TickTimes(120);
    EXPECT_FALSE(fight.Remote().currentSkill());
    for (int32_t frame = 0; frame < 600 && !fight.Remote().currentSkill(); ++frame)
        fight.Tick();
    EXPECT_TRUE(fight.Remote().currentSkill());
}

TEST(PracticeRole, AKeyShowsInTheFourthFrame)
{
    ScriptedFight fight({.role = NetCodeType::Practice});
    HeldPad pad(fight.Local());
    fight.TickTimes(10);
    const float before = fight.Local().position().x;
    pad.Hold({1});
    fight.TickTimes(3);
    EXPECT_EQ(fight.Local().position().x, before);
    fight.Tick();
    EXPECT_NE(fight.Local().position().x, before);
}

TEST(PracticeRole, WhoWalksGoesOnAcrossTheWrap)
{
    ScriptedFight fight({.role = NetCodeType::Practice});
    fight.Service().maxSyncFrame = 40;
    HeldPad pad(fight.Local());
    pad.Hold({-1});
    fight.TickTimes(35);
    for (int32_t frame = 0; frame < 20; ++frame) {
        const float before = fight.Local().position().x;
        fight.Tick();
        EXPECT_NE(fight.Local().position().x, before) << fight.Frame();
    }
}

TEST(PracticeRole, NobodyDiesAndWoundsHeal)
{
    ScriptedFight fight({.role = NetCodeType::Practice});
    fight.Local().SetCurrentHP(0);
    EXPECT_EQ(fight.Local().currentHp(), Fixed64(1));
    for (int32_t frame = 0; frame < 600 && fight.Local().normalizedHp() < 1; ++frame)
        fight.Tick();
    EXPECT_EQ(fight.Local().currentHp(), fight.Local().MaxHp());
}

TEST(PracticeRole, ASpentProjectileReturnsToItsPoolAcrossTheWrap)
{
    ScriptedFight fight({.left = Fighter::Ash, .right = Fighter::Bolt, .role = NetCodeType::Practice});
    NetCodeController_Practice::ChangePracticeAI(NetCodePracticeType::Skill1Only);
    const auto lastHit = [&] { return fight.Left().LastDamagedSkillImpactInfo(); };
    for (int32_t frame = 0; frame < 300 && !lastHit(); ++frame)
        fight.Tick();
    ASSERT_TRUE(lastHit() && lastHit()->Projectile);
    const Projectile* shot = lastHit()->Projectile;
    NetCodeController_Practice::ChangePracticeAI(NetCodePracticeType::GuardOnly);
    fight.Service().maxSyncFrame = fight.Frame() + 3;
    fight.Left().ForgetLastDamagedSkillImpactInfo();
    fight.TickTimes(20);
    EXPECT_TRUE(ObjectPoolManager::IsInPool(shot->object->name, shot->object));
}

TEST(PracticeRole, TheOpponentGetsTheRageForItsSpecialSkill)
{
    ScriptedFight fight({.role = NetCodeType::Practice});
    NetCodeController_Practice::ChangePracticeAI(NetCodePracticeType::MaxModeOnly);
    fight.TickTimes(120);
    EXPECT_TRUE(fight.Remote().CheckMaxMode());
    EXPECT_EQ(fight.Service().OtherInputs().At(fight.Frame()).animationState, AnimationState::None);
}

TEST(ReplayRole, PlaysTheRecordedInputsBeyondTheTimeOfTheRound)
{
    ScriptedFight fight({.role = NetCodeType::Replayer});
    NetCodeBase& service = fight.Service();
    service.maxSyncFrame = 20;
    for (int32_t frame = 1; frame <= 40; ++frame)
        service.MyInputs().Set({.joystickDir = {frame <= 30 ? 1.0f : -1.0f, 0}, .syncFrame = frame});
    const auto directionIn = [&](int32_t frame) {
        service.m_currentFrame = frame;
        service.input->ProcessInputKey();
        return fight.Local().inputController->GetMovementDir();
    };
    EXPECT_EQ(directionIn(30), Movement_Direction::Right);
    EXPECT_EQ(directionIn(31), Movement_Direction::Left);
    EXPECT_EQ(directionIn(41), Movement_Direction::None);
}

TEST(TeamPlayerRole, GuessesThatTheOpponentGoesOn)
{
    ScriptedFight fight({.role = NetCodeType::TeamPlayer});
    const int32_t delay = fight.Service().delayBufferSize;
    ReceiveInput(&NetCodeBase::ReceiveInputData, 1, 1);
    fight.TickTimes(delay + 3);
    EXPECT_EQ(fight.sentInputs.size(), delay + 3);
    EXPECT_EQ(fight.Service().OtherInputs().At(delay + 2).joystickDir, Vec2(1, 0));

    ReceiveInput(&NetCodeBase::ReceiveInputData, 2, 1);
    EXPECT_EQ(fight.Service().RollBackFrame(), 0);
    ReceiveInput(&NetCodeBase::ReceiveInputData, 3);
    EXPECT_EQ(fight.Service().RollBackFrame(), delay + 2);
    EXPECT_EQ(fight.Frame(), delay + 3);
}

TEST(TeamPlayerRole, AWatcherWaitsForBothSides)
{
    ScriptedFight fight({.role = NetCodeType::TeamPlayer});
    MyInfo::SetAccountInfo(2, "teammate");
    const auto framesAfter = [&](auto receive, int32_t number) {
        ReceiveInput(receive, number);
        fight.TickTimes(15);
        return fight.Frame() - fight.Service().delayBufferSize;
    };
    EXPECT_EQ(framesAfter(&NetCodeBase::ReceiveInputData, 1), 0);
    EXPECT_EQ(framesAfter(&NetCodeBase::ReceiveLeftInputData, 2), 0);
    EXPECT_EQ(framesAfter(&NetCodeBase::ReceiveLeftInputData, 1), 1);
    EXPECT_EQ(framesAfter(&NetCodeBase::ReceiveInputData, 3), 1);
    EXPECT_EQ(framesAfter(&NetCodeBase::ReceiveInputData, 2), 2);
    EXPECT_THAT(fight.sentInputs, testing::IsEmpty());
}

TEST(TeamPlayerRole, AWatcherWhoWasAwayCatchesUp)
{
    ScriptedFight fight({.role = NetCodeType::TeamPlayer});
    MyInfo::SetAccountInfo(2, "teammate");
    constexpr int32_t missed = 600;
    for (int32_t number = 1; number <= missed; ++number) {
        ReceiveInput(&NetCodeBase::ReceiveInputData, number);
        ReceiveInput(&NetCodeBase::ReceiveLeftInputData, number);
    }
    fight.TickTimes(120);
    EXPECT_GT(fight.Frame(), missed - 30);
}

TEST(ObserverRole, FollowsOnlyTheFramesOfWhichItHasBothInputs)
{
    ScriptedFight fight({.role = NetCodeType::Observer});
    fight.Service().model->fastFowardFrame = true;
    ReceiveInput(&NetCodeBase::ReceiveLeftInputData, 1);
    ReceiveInput(&NetCodeBase::ReceiveLeftInputData, 2);
    ReceiveInput(&NetCodeBase::ReceiveInputData, 1);
    fight.TickTimes(15);
    EXPECT_EQ(fight.Frame(), fight.Service().delayBufferSize + 1);
}

TEST(TessivarRole, RunsAWholeRoundInOneStep)
{
    ScriptedFight fight({.role = NetCodeType::Tessivar});
    fight.Service().maxSyncFrame = 50;
    fight.Tick();
    ASSERT_TRUE(fight.Service().m_roundEndInfo);
    EXPECT_EQ(fight.Service().m_roundEndInfo->endFrame, 50);
}
} // namespace
