// Plays every move of the content against an opponent who stands still.
#include "app/services/GameDefine.h"
#include "battle/combat/controllers/DamageFormula.h"
#include "core/ids/battle.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/fighters/CharacterProto.h"
#include "engine/display/Display.h"
#include "engine/graphics/Camera.h"
#include "tests/battle/support/ForceStat.h"
#include "tests/battle/support/RandomPlayer.h"

#include <cstdlib>

#include <gmock/gmock.h>

namespace {
struct MoveCase {
    const char* name;
    Fighter fighter;
    AnimationState button;

    // Between the fighters' centres, when the button is pressed.
    float distance;

    int32_t hits;

    // The sum of the damage ratios in the table's rows.
    float ratio;

    // The frames for which the button stays down.
    int32_t heldFrames = 1;

    // From then on this button is tapped.
    AnimationState next = AnimationState::None;
};

struct MoveOutcome {
    int32_t hits = 0;
    float damage = 0;
};

// Set FIGHT_PICTURES to a folder to get a picture of each hit.
void SaveHitPicture(const MoveCase& move, int32_t hit)
{
    if (const char* folder = std::getenv("FIGHT_PICTURES"))
        Display::SaveFrame(fmt::format("{}/{}-{}.png", folder, move.name, hit));
}

// Set FIGHT_FILM to a move's name as well: only that move is played, and each sixth frame is saved.
bool IsFilmed(const MoveCase& move)
{
    const char* name = std::getenv("FIGHT_FILM");
    return name && std::string_view(name) == move.name;
}

void SaveFilmPicture(const MoveCase& move, int32_t frame)
{
    if (IsFilmed(move) && frame % 6 == 0 && frame <= 180)
        SaveHitPicture({.name = "film"}, 100 + frame);
}

PadInput InputOfMove(const MoveCase& move, int32_t frame)
{
    constexpr int32_t TappingFrames = 72;
    if (frame < move.heldFrames)
        return {0, move.button};
    return frame < TappingFrames && frame % 4 == 3 ? PadInput{0, move.next} : PadInput{};
}

MoveOutcome PlayMove(ScriptedFight& fight, const MoveCase& move, bool isLeft)
{
    Character& attacker = isLeft ? fight.Left() : fight.Right();
    Character& victim = isLeft ? fight.Right() : fight.Left();
    const auto step = [&](PadInput input) {
        fight.Step(isLeft ? FrameInputs{.left = input} : FrameInputs{.right = input});
    };
    attacker.ResetPosition(victim.position() + Vec3{isLeft ? move.distance : -move.distance, 0, 0});
    for (int32_t frame = 0; frame < 20; ++frame)
        step({});

    MoveOutcome outcome;
    int32_t pictureFrame = -1;
    for (int32_t frame = 0; frame < 330; ++frame) {
        const Fixed64 before = victim.currentHp();
        step(InputOfMove(move, frame));
        if (isLeft)
            SaveFilmPicture(move, frame);
        if (isLeft && frame == pictureFrame)
            SaveHitPicture(move, outcome.hits);
        if (victim.currentHp() == before)
            continue;
        outcome.damage += float(before - victim.currentHp());
        ++outcome.hits;

        // By then the spark has opened, and the hit stop still holds the poses.
        pictureFrame = frame + 3;
    }
    EXPECT_TRUE(attacker.IsIdle());
    EXPECT_TRUE(victim.IsIdle());
    return outcome;
}

void LeaveNothingToChance(Character& fighter)
{
    for (BattleStat stat : {BattleStat::AttackBalance, BattleStat::AttackBalanceMax})
        ForceStat(fighter, stat, stat, 0);
    ForceStat(fighter, BattleStat::CriRate, BattleStat::CriRateV, 0);
}

TEST(Moves, EachLandsAllItsHitsFromEitherSide)
{
    using enum ids::Ombrine_AnimationState;
    const MoveCase moves[] = {
        {"Combo", Fighter::Ash, Combo, 1.8f, 3, 1.75f, 1, Combo},
        {"Breakaway", Fighter::Ash, EscapeSkill, 1.5f, 1, 0.3f},
        {"Drive", Fighter::Ash, Skill01, 2.6f, 1, 0.6f},
        {"DriveThree", Fighter::Ash, Skill01, 2.6f, 3, 1.6f, 1, DerivedSkill},
        {"OneTwo", Fighter::Ash, Skill02, 3, 2, 1.4f},
        {"Rise", Fighter::Ash, Skill03, 1.7f, 2, 1.2f},
        {"Spark", Fighter::Bolt, Skill01, 4, 2, 0.7f},
        {"Dash", Fighter::Bolt, Skill02, 4, 1, 0.7f},
        {"Volley", Fighter::Bolt, Skill03, 4, 3, 0.8f},
        {"VolleyFull", Fighter::Bolt, Skill03, 4, 5, 1.8f, 40},
        {"PressShort", Fighter::Slate, Skill01, 1.9f, 1, 0.9f, 6},
        {"PressFull", Fighter::Slate, Skill01, 2.2f, 1, 1.9f, 45},
        {"PressHeld", Fighter::Slate, Skill01, 2.2f, 1, 1.9f, 100},
        {"Uproot", Fighter::Slate, Skill02, 1.5f, 2, 1.2f},
        {"Shoulder", Fighter::Slate, Skill03, 2, 2, 1.6f},
        {"Lob", Fighter::Wren, Skill01, 4, 1, 1},
        {"LobTwo", Fighter::Wren, Skill01, 4, 2, 1.7f, 1, DerivedSkill},
        {"Whirl", Fighter::Wren, Skill02, 3, 2, 1.8f},
        {"Hop", Fighter::Wren, Skill03, 2, 1, 0.9f},
        {"Sweep", Fighter::Pike, Skill02, 1.8f, 1, 1},
        {"Mirror", Fighter::Pike, Skill03, 1.8f, 1, 1.2f},
        {"Briar", Fighter::Moss, Skill01, 4, 1, 1.2f},
        {"Seed", Fighter::Moss, Skill02, 2.7f, 1, 1},
        {"Ring", Fighter::Moss, Skill03, 1.8f, 3, 1.2f},
        {"Ember", Fighter::Ash, FinishSkill01, 2.2f, 1, 3},
        {"Jolt", Fighter::Bolt, FinishSkill01, 2.2f, 1, 3},
        {"Boulder", Fighter::Slate, FinishSkill01, 2.2f, 1, 3},
        {"Wildfire", Fighter::Ash, UltimateSkill, 1.8f, 3, 5},
        {"Tempest", Fighter::Bolt, UltimateSkill, 1.8f, 3, 5},
        {"Landslide", Fighter::Slate, UltimateSkill, 1.8f, 3, 5},
        {"Cyclone", Fighter::Wren, UltimateSkill, 1.8f, 3, 5},
        {"Undertow", Fighter::Pike, UltimateSkill, 1.8f, 3, 5},
        {"Overgrowth", Fighter::Moss, UltimateSkill, 1.8f, 3, 5},
    };

    for (const MoveCase& move : moves) {
        if (std::getenv("FIGHT_FILM") && !IsFilmed(move))
            continue;
        for (bool isLeft : {true, false}) {
            SCOPED_TRACE(fmt::format("{} from the {}", move.name, isLeft ? "left" : "right"));
            ScriptedFight fight({.left = isLeft ? move.fighter : Fighter::Moss,
                                 .right = isLeft ? Fighter::Moss : move.fighter,
                                 .hasFullRage = true,
                                 .beforeRound = LeaveNothingToChance});
            Character& attacker = isLeft ? fight.Left() : fight.Right();
            Character& victim = isLeft ? fight.Right() : fight.Left();
            const DamageFormula::Hit whole{.attack = attacker.Stats()->Item(BattleStat::Attack),
                                           .skillRatio = move.ratio,
                                           .defenceShare = Battle::CalculateDefense(&attacker, &victim)};
            const auto record = InGameFighterData::Create(attacker);
            const MoveOutcome outcome = PlayMove(fight, move, isLeft);
            EXPECT_EQ(outcome.hits, move.hits);

            // Achievements count how often a skill is used, and each blow of the combo by itself. The last hit belongs
            // to the skill that was cast.
            const Skill& cast = *attacker.BattleController()->GetSkill(move.button);
            EXPECT_EQ(record->GetActionCount(cast.AchievementActionType()), move.button == Combo ? move.hits : 1);
            EXPECT_EQ(record->LastHitSkillIndex, cast.tableIndex());

            // They also know each blow that needs a press of its own.
            EXPECT_EQ(record->GetProgress().skillCount, move.next == None ? 1 : move.hits);

            // Each hit is rounded by itself.
            EXPECT_NEAR(outcome.damage, float(DamageFormula::Damage(whole)), move.hits);
            EXPECT_THAT(fight.errors, testing::IsEmpty());
        }
    }
}

TEST(Moves, EachBlowOfAnUltimateMeetsAnOpponentWhoHasFallen)
{
    using enum ids::Ombrine_AnimationState;
    const MoveCase combo{.name = "Fallen", .button = Combo, .next = Combo};
    if (std::getenv("FIGHT_FILM") && !IsFilmed(combo))
        return;
    ScriptedFight fight({.right = Fighter::Moss, .hasFullRage = true});
    const Character& victim = fight.Right();
    fight.Left().ResetPosition(victim.position() + Vec3{1.8f, 0, 0});
    for (int32_t frame = 0; frame < 110; ++frame)
        fight.Step({.left = InputOfMove(combo, frame)});
    ASSERT_TRUE(victim.IsDown());

    int32_t hits = 0;
    float highest = 0;
    for (int32_t frame = 0; frame < 300; ++frame) {
        const Fixed64 before = victim.currentHp();
        fight.Step({.left = {0, frame == 0 ? UltimateSkill : None}});
        SaveFilmPicture(combo, frame);
        hits += victim.currentHp() < before;
        highest = std::max(highest, victim.position().y);
    }
    EXPECT_EQ(hits, 3);
    EXPECT_GT(highest, 0.4f);
    EXPECT_TRUE(victim.IsIdle());
}

// There the fighter ends up below the opponent, who is in the air.
TEST(Moves, AnUltimateLandsAllItsHitsAtAWall)
{
    for (const Fighter fighter : {Fighter::Bolt, Fighter::Slate}) {
        SCOPED_TRACE(NameOf(fighter));
        ScriptedFight fight({.left = fighter, .hasFullRage = true});
        const Character& victim = fight.Right();
        fight.Right().ResetPosition({GameDefine::LeftWallPosition, 0, victim.position().z});
        fight.Left().ResetPosition(victim.position() - Vec3{1, 0, 0});
        int32_t hits = 0;
        for (int32_t frame = 0; frame < 300; ++frame) {
            const Fixed64 before = victim.currentHp();
            fight.Step({.left = {0, frame == 0 ? AnimationState::UltimateSkill : AnimationState::None}});
            hits += victim.currentHp() < before;
        }
        EXPECT_EQ(hits, 3);
    }
}

TEST(Moves, AFinishCanBeGuardedOnceItHasBegun)
{
    ScriptedFight fight({.hasFullRage = true});
    const Character& victim = fight.Right();
    fight.Left().ResetPosition(victim.position() + Vec3{1.8f, 0, 0});
    for (int32_t frame = 0; frame < 120; ++frame)
        fight.Step({.left = {0, frame == 10 ? AnimationState::FinishSkill01 : AnimationState::None},
                    .right = {0, frame > 30 ? AnimationState::Guard : AnimationState::None}});
    EXPECT_LT(float(victim.normalizedHp()), 1);
    EXPECT_GT(float(victim.normalizedHp()), 0.95f);
}

TEST(Moves, AnUltimateOutOfReachEndsWithItsFirstBlow)
{
    ScriptedFight fight({.hasFullRage = true});
    const Character& attacker = fight.Left();
    const Character& victim = fight.Right();
    fight.Left().ResetPosition(victim.position() + Vec3{2.3f, 0, 0});
    const float view = Camera::Main()->fieldOfView;
    fight.Step({.left = {0, AnimationState::UltimateSkill}});
    int32_t length = 0; // frames
    for (; length < 600 && !attacker.IsIdle(); ++length)
        fight.Step();
    EXPECT_LT(length, 120);
    EXPECT_EQ(float(victim.normalizedHp()), 1);
    const float place = victim.position().x;
    for (int32_t frame = 0; frame < 10; ++frame)
        fight.Step({.right = {1}});
    EXPECT_NE(victim.position().x, place) << "the opponent is still held";
    EXPECT_EQ(Camera::Main()->fieldOfView, view) << "the opponent may be out of the picture";
}

// The stick goes from back to front without a neutral frame in between.
TEST(Moves, ARollGoesForwardAsSoonAsTheFighterDoes)
{
    ScriptedFight fight;
    const auto walk = [&](int32_t frames, PadInput input) {
        for (int32_t frame = 0; frame < frames; ++frame)
            fight.Step({StickTowards(fight.Left(), fight.Right()) * input.stick, input.action});
    };
    walk(30, {-1});
    walk(10, {1});
    const float before = fight.Left().position().x;
    walk(20, {1, AnimationState::Roll});
    EXPECT_LT(fight.Left().position().x, before - 0.5f);
}

// Behind the opponent there is less room than the move asks for.
TEST(Moves, DashReachesAnOpponentAtALimit)
{
    struct Place {
        float toWall;
        float distance;
    };

    for (const auto& [toWall, distance] : {Place{0.5f, 2.5f}, Place{8, 5}}) {
        SCOPED_TRACE(fmt::format("{} m away, {} m from the wall", distance, toWall));
        ScriptedFight fight({.left = Fighter::Bolt});
        fight.Right().ResetPosition({GameDefine::LeftWallPosition - toWall, 0, fight.Right().position().z});
        fight.Left().ResetPosition(fight.Right().position() - Vec3{distance, 0, 0});
        for (int32_t frame = 0; frame < 40; ++frame)
            fight.Step({.left = {0, frame < 4 ? AnimationState::Skill02 : AnimationState::None}});
        EXPECT_LT(fight.Right().currentHp(), fight.Right().MaxHp());
    }
}

TEST(Moves, AVictimHangsInTheHandsOnEitherSide)
{
    const auto pathOfVictim = [](bool isLeft) {
        ScriptedFight fight({.left = Fighter::Slate, .right = Fighter::Slate});
        const auto& [grabber, victim] =
            isLeft ? std::tie(fight.Left(), fight.Right()) : std::tie(fight.Right(), fight.Left());
        const float side = isLeft ? 1 : -1;
        grabber.ResetPosition(victim.position() + Vec3{side * 1.5f, 0, 0});
        std::vector<float> path;
        for (int32_t frame = 0; frame < 60; ++frame) {
            const PadInput grab{0, frame < 4 ? AnimationState::Skill02 : AnimationState::None};
            fight.Step(isLeft ? FrameInputs{.left = grab} : FrameInputs{.right = grab});
            const Vec3 gap = victim.position() - grabber.position();
            path.insert(path.end(), {gap.x * side, gap.y});
        }
        return path;
    };
    EXPECT_THAT(pathOfVictim(false), testing::Pointwise(testing::FloatNear(0.01f), pathOfVictim(true)));
}

TEST(Moves, WhoIsDrawnInStopsInFrontOfTheAttacker)
{
    ScriptedFight fight({.left = Fighter::Slate});
    fight.Left().ResetPosition(fight.Right().position() + Vec3{2.18f, 0, 0});
    const auto gapAfter = [&](int32_t frames) {
        for (; frames > 0; --frames)
            fight.Step({.left = {.action = AnimationState::Skill01}});
        return fight.Left().position().x - fight.Right().position().x;
    };
    const float gap = gapAfter(45);
    EXPECT_NEAR(gap, 1.5f, 0.01f);
    EXPECT_NEAR(gapAfter(1), gap, 0.001f);
}

TEST(Moves, TheStrideFollowsTheStick)
{
    ScriptedFight fight;
    fight.Left().ResetPosition(fight.Right().position() + Vec3{4, 0, 0});
    for (const float stick : {1, -1, 1}) {
        for (int32_t frame = 0; frame < 30; ++frame)
            fight.Step({.left = {stick}});
        EXPECT_TRUE(
            fight.Left().animationDriver->IsPlaying(stick > 0 ? AnimationState::Run : AnimationState::Back_Walk));
    }
}

TEST(Moves, OneLongPressBringsOneFollowUp)
{
    using enum ids::Ombrine_AnimationState;
    ScriptedFight fight;
    fight.Left().ResetPosition(fight.Right().position() + Vec3{2.6f, 0, 0});
    int32_t hits = 0;
    for (int32_t frame = 0; frame < 120; ++frame) {
        const Fixed64 before = fight.Right().currentHp();
        fight.Step({.left = {0, frame == 0 ? Skill01 : frame > 10 ? DerivedSkill : None}});
        hits += fight.Right().currentHp() < before;
    }
    EXPECT_EQ(hits, 2);
}

TEST(Moves, TheButtonOfAFollowUpDoesntHoldWhoWalks)
{
    ScriptedFight fight({.left = Fighter::Wren});
    const float start = fight.Left().position().x;
    for (int32_t frame = 0; frame < 60; ++frame)
        fight.Step({.left = {-1, AnimationState::DerivedSkill}});
    EXPECT_GT(fight.Left().position().x, start + 1);
}

// The max mode ends moves sooner, but no jump at its height.
TEST(Moves, NobodyWalksRollsOrGuardsInTheAir)
{
    using enum ids::Ombrine_AnimationState;
    for (const PadInput next : {PadInput{-1, None}, PadInput{0, Roll}, PadInput{0, Guard}}) {
        SCOPED_TRACE(fmt::format("stick {}, action {}", next.stick, int32_t(next.action)));
        ScriptedFight fight({.hasFullRage = true});
        const Character& fighter = fight.Left();
        for (int32_t frame = 0; frame < 100; ++frame)
            fight.Step({.left = {0, frame < 4 ? MaxModeSkill : None}});
        float highest = 0;
        for (int32_t frame = 0; frame < 100; ++frame) {
            fight.Step({.left = frame < 4 ? PadInput{0, Skill03} : next});
            highest = std::max(highest, fighter.position().y);
            EXPECT_TRUE(fighter.IsAttacking() || fighter.position().y < 0.05f) << "frame " << frame;
        }
        EXPECT_GT(highest, 0.5f);
    }
}

TEST(Moves, WhoIsSlowedInTheAirIsFreeOnTheGround)
{
    ScriptedFight fight;
    Character& victim = fight.Right();
    victim.animationDriver->PlayAnimation(AnimationState::KnockBack);
    fight.Step();
    victim.HitDelayAnimation(0.1f, 0, /*applyMoveSpeed=*/false, /*isChangeAnimationCameraSpeed=*/false);
    victim.animationDriver->PlayAnimation(AnimationState::Idle_Battle);
    for (int32_t frame = 0; frame < 20; ++frame)
        fight.Step();
    EXPECT_EQ(victim.movement->AdjustDeltaTime(), 1);
}

TEST(Moves, PikeGivesBackWhatIsMeantForHim)
{
    using enum ids::Ombrine_AnimationState;

    struct AnswerCase {
        const char* name;
        AnimationState answer;
        int32_t answerFrame;
        Fighter attacker;
        AnimationState attack;
        float distance;
    };

    const AnswerCase answers[] = {
        {"Parry", Skill01, 2, Fighter::Ash, Combo, 1.6f},
        {"ParryLinkedBlow", Skill01, 2, Fighter::Ash, Skill02, 1.6f},
        {"MirrorShot", Skill03, 10, Fighter::Bolt, Skill01, 5},
        {"MirrorThrow", Skill03, 40, Fighter::Wren, Skill01, 5},
    };
    for (const AnswerCase& c : answers) {
        SCOPED_TRACE(c.name);
        ScriptedFight fight({Fighter::Pike, c.attacker});
        fight.Left().ResetPosition(fight.Right().position() + Vec3{c.distance, 0, 0});
        for (int32_t frame = 0; frame < 180; ++frame) {
            fight.Step({{0, frame == c.answerFrame ? c.answer : None}, {0, frame == 5 ? c.attack : None}});
            SaveFilmPicture({.name = c.name}, frame);
        }
        EXPECT_EQ(fight.Left().currentHp(), fight.Left().MaxHp());
        EXPECT_LT(fight.Right().currentHp(), fight.Right().MaxHp());
        EXPECT_THAT(fight.errors, testing::IsEmpty());
    }
}

TEST(Moves, AGuardTakesMostOfABlowUnlessTheMoveBreaksIt)
{
    const auto damageTo = [](AnimationState defence, AnimationState attack) {
        ScriptedFight fight({Fighter::Slate, Fighter::Moss});
        fight.Left().ResetPosition(fight.Right().position() + Vec3{1.6f, 0, 0});
        for (int32_t frame = 0; frame < 80; ++frame)
            fight.Step({{0, frame == 20 ? attack : AnimationState::None}, {0, defence}});
        return float(fight.Right().MaxHp() - fight.Right().currentHp());
    };
    using enum ids::Ombrine_AnimationState;
    EXPECT_NEAR(damageTo(Guard, Combo) / damageTo(None, Combo), 0.2f, 0.05f);
    EXPECT_EQ(damageTo(Guard, Skill02), damageTo(None, Skill02));
}

TEST(Moves, AGuardThatNeverRecoversBreaksOnce)
{
    CharacterProto row;
    ScriptedFight fight;
    Character& fighter = fight.Right();
    row = *fighter.CharacterData()->CharacterTableData;
    row.recoveryGP = 0;
    fighter.CharacterData()->CharacterTableData = &row;
    for (int32_t frame = 0; frame < 10; ++frame)
        fight.Step({.right = {0, AnimationState::Guard}});
    fighter.BattleController()->UpdateGuardPoint(0);
    fight.Step();
    EXPECT_TRUE(fighter.IsDamaged());
    for (int32_t frame = 0; frame < 200; ++frame)
        fight.Step();
    EXPECT_TRUE(fighter.IsIdle());
}

TEST(Moves, AHitStopHoldsAlsoWhoIsHitOutOfAMove)
{
    using enum ids::Ombrine_AnimationState;
    const auto stoppedFrames = [](AnimationState answer) {
        ScriptedFight fight;
        fight.Left().ResetPosition(fight.Right().position() + Vec3{1.6f, 0, 0});
        int32_t count = 0;
        for (int32_t frame = 0; frame < 60; ++frame) {
            fight.Step({{0, frame == 0 ? Combo : None}, {0, frame == 2 ? answer : None}});
            count += fight.Right().animationDriver->GetAnimationSpeed() < 0.01f;
        }
        return count;
    };
    const int32_t standing = stoppedFrames(None);
    EXPECT_GT(standing, 0);
    EXPECT_EQ(stoppedFrames(Combo), standing);
}

// An ultimate freezes the opponent, here in the middle of the hit stop of a shot.
TEST(Moves, AnUltimateEndsAnEarlierHitStop)
{
    ScriptedFight fight({.left = Fighter::Bolt, .hasFullRage = true});
    const Character& victim = fight.Right();
    fight.Left().ResetPosition(victim.position() + Vec3{1.6f, 0, 0});
    fight.Step({.left = {0, AnimationState::Skill01}});
    while (victim.currentHp() == victim.MaxHp() && fight.Frame() < 60)
        fight.Step();
    fight.Step({.left = {0, AnimationState::UltimateSkill}});
    int32_t stoppedFrames = 0;
    for (int32_t frame = 0; frame < 250; ++frame) {
        fight.Step();
        stoppedFrames +=
            !victim.HasCondition(ActorConditions::Freeze) && victim.animationDriver->GetAnimationSpeed() < 0.01f;
    }
    EXPECT_GT(stoppedFrames, 10);
    EXPECT_LT(stoppedFrames, 50);
}

// Slate's Shoulder hauls the opponent back for its second blow.
TEST(Moves, WhoBreaksAwayIsNotHauledBack)
{
    using enum ids::Ombrine_AnimationState;
    ScriptedFight fight({.left = Fighter::Slate, .right = Fighter::Pike, .hasFullRage = true});
    const Character& pike = fight.Right();
    fight.Left().ResetPosition(pike.position() + Vec3{1.6f, 0, 0});
    fight.Step({.left = {0, Skill03}});
    while (pike.currentHp() == pike.MaxHp() && fight.Frame() < 100)
        fight.Step();
    const Fixed64 afterFirstBlow = pike.currentHp();
    ASSERT_LT(afterFirstBlow, pike.MaxHp());

    int32_t escapeFrames = 0;
    for (int32_t frame = 0; frame < 240; ++frame) {
        fight.Step({.right = {0, escapeFrames == 0 && frame % 4 < 2 ? EscapeSkill : None}});
        escapeFrames += pike.currentSkill() && pike.currentSkill()->state() == EscapeSkill;
    }
    EXPECT_GE(escapeFrames, 36) << "the escape was cut off";
    EXPECT_EQ(pike.currentHp(), afterFirstBlow);
}

TEST(Moves, SurgeCanOnlyBeCastAgainWhenItIsOver)
{
    ScriptedFight fight({.hasFullRage = true});
    const Character& fighter = fight.Left();
    int32_t casts = 0;
    int32_t frames = 0;
    bool isCasting = false;
    do {
        fight.Step({.left = {0, frames % 4 < 2 ? AnimationState::MaxModeSkill : AnimationState::None}});
        const bool wasCasting = std::exchange(isCasting, fighter.currentSkill() != nullptr);
        casts += isCasting && !wasCasting;
    } while (++frames < 60 || (fighter.HasCondition(ActorConditions::MaxMode) && frames < 60 * 60));
    EXPECT_EQ(casts, 1);
    EXPECT_GT(frames, 10 * 60);
    EXPECT_LT(frames, 20 * 60);
}

TEST(Moves, SurgeStrengthensBlowsShotsAndThrows)
{
    const MoveCase moves[] = {{"Sweep", Fighter::Pike, AnimationState::Skill02, 1.8f},
                              {"Spark", Fighter::Bolt, AnimationState::Skill01, 4},
                              {"Lob", Fighter::Wren, AnimationState::Skill01, 4}};
    for (const MoveCase& move : moves) {
        SCOPED_TRACE(move.name);
        const auto damage = [&](AnimationState before) {
            ScriptedFight fight({.left = move.fighter,
                                 .right = Fighter::Moss,
                                 .hasFullRage = true,
                                 .beforeRound = LeaveNothingToChance});
            for (int32_t frame = 0; frame < 60; ++frame)
                fight.Step({.left = {0, frame < 4 ? before : AnimationState::None}});
            return PlayMove(fight, move, true).damage;
        };
        EXPECT_NEAR(damage(AnimationState::MaxModeSkill) / damage(AnimationState::None), 1.2f, 0.01f);
    }
}

TEST(Moves, SurgeBurnsTheRageAndLetsTheOpponentGoAgain)
{
    ScriptedFight fight({.hasFullRage = true});
    fight.Step({.left = {0, AnimationState::MaxModeSkill}});
    for (int32_t frame = 0; frame < 100; ++frame)
        fight.Step();
    EXPECT_TRUE(fight.Left().HasCondition(ActorConditions::MaxMode));
    EXPECT_TRUE(fight.Left().materials.ContainsPushMatList("MaxModeGlow"));
    SaveHitPicture({.name = "Surge"}, 0);
    EXPECT_LT(fight.Left().BattleController()->CurrentRagePoint(),
              fight.Right().BattleController()->CurrentRagePoint());
    EXPECT_FALSE(fight.Right().HasCondition(ActorConditions::Freeze));
    EXPECT_THAT(fight.errors, testing::IsEmpty());
}

// Surge freezes an opponent who has just begun to fall.
TEST(Moves, WhoIsFrozenInAFallGetsUpNoSoonerThanOthers)
{
    const auto fallingFrames = [](AnimationState next) {
        ScriptedFight fight({.hasFullRage = true});
        const Character& victim = fight.Right();
        const auto isFalling = [&] { return victim.animationDriver->IsPlaying(AnimationState::KnockDown); };
        fight.Left().ResetPosition(victim.position() + Vec3{1.2f, 0, 0});
        while (!isFalling() && fight.Frame() < 100)
            fight.Step({.left = {0, fight.Frame() % 8 < 4 ? AnimationState::Combo : AnimationState::None}});
        int32_t frames = 0;
        for (; isFalling() && fight.Frame() < 300; fight.Step({.left = {0, next}}))
            frames += !victim.HasCondition(ActorConditions::Freeze);
        return frames;
    };
    const int32_t usual = fallingFrames(AnimationState::None);
    EXPECT_GT(usual, 20);
    EXPECT_EQ(fallingFrames(AnimationState::MaxModeSkill), usual);
}
} // namespace
