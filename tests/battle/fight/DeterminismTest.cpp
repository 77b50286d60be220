#include "core/time/TimeScaleCurveForAnimation.h"
#include "data/tables/fighters/BattleRevisionTable.h"
#include "engine/display/Display.h"
#include "engine/graphics/Texture.h"
#include "tests/battle/support/ForceStat.h"
#include "tests/battle/support/RandomPlayer.h"

#include <cstdlib>

#include <gmock/gmock.h>

namespace {
// A fight as it went without any rollback. Position k holds frame k + 1.
struct Recording {
    FightSetUp setUp;
    std::vector<FrameInputs> inputs;
    std::vector<uint64_t> hashes;

    int32_t Length() const { return static_cast<int32_t>(inputs.size()); }
};

// Set FIGHT_SEED to try other fights.
int32_t FightSeed()
{
    const char* given = std::getenv("FIGHT_SEED");
    return given ? std::atoi(given) : 1;
}

Recording RecordFight(const FightSetUp& setUp, int32_t seed, int32_t mostFrames)
{
    Recording recording{setUp};
    ScriptedFight fight(setUp);
    RandomPlayers players(seed);
    while (!fight.IsOver() && recording.Length() < mostFrames) {
        fight.Step(recording.inputs.emplace_back(players.Next(fight)));
        recording.hashes.push_back(fight.Hash());
    }
    EXPECT_EQ(fight.Frame(), recording.Length());
    EXPECT_LT(fight.Left().currentHp() + fight.Right().currentHp(), fight.Left().MaxHp() + fight.Right().MaxHp());
    EXPECT_THAT(fight.errors, testing::IsEmpty());
    return recording;
}

// A state that is not the recorded one.
struct Deviation {
    int32_t frame = 0;
    std::string when;
    FightState state;
};

std::optional<Deviation> DeviationFrom(const Recording& recording, const ScriptedFight& fight, std::string_view when)
{
    FightState state = fight.State();
    if (state.Hash() == recording.hashes[fight.Frame() - 1])
        return std::nullopt;
    return Deviation{fight.Frame(), std::string(when), std::move(state)};
}

// Only hashes are recorded, so this runs the fight again to name the value that differs.
std::string Explain(const Recording& recording, const std::optional<Deviation>& deviation)
{
    if (!deviation)
        return "";
    ScriptedFight fight(recording.setUp);
    for (int32_t i = 0; i < deviation->frame; ++i)
        fight.Step(recording.inputs[i]);
    return fmt::format("frame {}, {}: {}", deviation->frame, deviation->when,
                       Difference(fight.State(), deviation->state));
}

// Runs a few frames, then a few with wrong inputs, and takes the wrong ones back.
std::optional<Deviation> ReplayWithRollbacks(const Recording& recording, int32_t seed)
{
    ScriptedFight fight(recording.setUp);
    RandomPlayers wrongPlayers(seed + 1);
    Random dice;
    dice.Seed(seed);
    std::optional<Deviation> deviation;
    int32_t nextRollback = 1;
    while (!deviation && fight.Frame() < recording.Length()) {
        const int32_t frame = fight.Frame() + 1;
        fight.Step(recording.inputs[frame - 1]);
        if (fight.Frame() != frame)
            throw std::runtime_error(fmt::format("the fight stands still before frame {}", frame));
        deviation = DeviationFrom(recording, fight, "simulated");
        if (deviation || frame < nextRollback || fight.IsOver())
            continue;
        for (int32_t guesses = dice.Range(1, fight.Service().MaxPrediction + 1); guesses > 0; --guesses)
            fight.Guess(wrongPlayers.Next(fight));
        fight.Restore(frame);
        deviation = DeviationFrom(recording, fight, "restored");
        nextRollback = frame + dice.Range(1, 12);
    }
    EXPECT_THAT(fight.errors, testing::IsEmpty());
    return deviation;
}

std::optional<Deviation> Replay(const Recording& recording, const FightSetUp& setUp, void (*afterFrame)(int32_t frame))
{
    ScriptedFight fight(setUp);
    for (const FrameInputs& inputs : recording.inputs) {
        fight.Step(inputs);
        afterFrame(fight.Frame());
        if (auto deviation = DeviationFrom(recording, fight, "simulated"))
            return deviation;
    }
    EXPECT_THAT(fight.errors, testing::IsEmpty());
    return std::nullopt;
}

// Each fighter stands once on each side. The seed chooses the opponents.
TEST(Determinism, ARollbackLeavesNoTrace)
{
    const int32_t seed = FightSeed();
    for (uint32_t left = 0; left < 6; ++left) {
        const FightSetUp setUp{.left = Fighter(1 + left),
                               .right = Fighter(1 + (left + static_cast<uint32_t>(seed) % 6) % 6),
                               .hasFullRage = true};
        SCOPED_TRACE(fmt::format("{} against {}, FIGHT_SEED={}", NameOf(setUp.left), NameOf(setUp.right), seed));
        const Recording recording = RecordFight(setUp, seed + 100 * left, 1200);
        EXPECT_EQ(Explain(recording, ReplayWithRollbacks(recording, seed)), "");
    }
}

TEST(Determinism, BothClientsSeeTheSameFight)
{
    const Recording recording = RecordFight({Fighter::Pike, Fighter::Wren}, FightSeed(), 1200);
    const FightSetUp otherClient{Fighter::Pike, Fighter::Wren, false};
    EXPECT_EQ(Explain(recording, Replay(recording, otherClient, [](int32_t) {})), "");
}

TEST(Determinism, DrawingChangesNothing)
{
    const Recording recording = RecordFight({Fighter::Slate, Fighter::Moss}, FightSeed(), 400);
    const auto draw = [](int32_t frame) {
        if (frame % 50 != 0)
            return;
        Texture* picture = Display::Capture();
        EXPECT_TRUE(picture);
        Destroy(picture);
    };
    EXPECT_EQ(Explain(recording, Replay(recording, recording.setUp, draw)), "");
}

// Each client gets through its intro at its own pace.
TEST(Determinism, SlowMotionEndsWhereTheRoundBegins)
{
    const auto walk = [](bool isSlow) {
        ScriptedFight fight({.beforeSkills = [isSlow](Character& fighter) {
            const Ref<TimeScaleCurveForAnimation> slowMotion = fighter.object->Add<TimeScaleCurveForAnimation>();
            slowMotion->curve.keys = {{0, 0.2f}, {10, 0.2f}};
            if (isSlow)
                slowMotion->StartTimeScale();
        }});
        for (int32_t frame = 0; frame < 3; ++frame)
            fight.Step({.left = {1}});
        return fight.State();
    };
    EXPECT_EQ(Difference(walk(true), walk(false)), "");
}

// The hash changes with any rule of the fight, with the content of these two fighters, and with the state structs. It
// is the same in every kind of build. Clients whose hashes differ can't play each other.
TEST(Determinism, OneFightHasAKnownHash)
{
    constexpr int32_t replayVersion = 11;
    constexpr uint64_t expected = 10433440299819249168u;

    // A rule that only critical hits follow must show too.
    const auto makeHalfOfTheHitsCritical = [](Character& fighter) {
        ForceStat(fighter, BattleStat::CriRate, BattleStat::CriRateV, 0.5f);
    };
    uint64_t hash = 0;
    const FightSetUp setUp{.left = Fighter::Ash, .right = Fighter::Bolt, .beforeRound = makeHalfOfTheHitsCritical};
    for (uint64_t ofFrame : RecordFight(setUp, 7, 1200).hashes)
        hash = hash * 31 + ofFrame;

    StartWithContent();
    const auto revisions = TableData::BattleRevisionTable::Iter();
    ASSERT_FALSE(revisions.empty());
    EXPECT_EQ(std::pair(revisions.back().replayVersion, hash), std::pair(replayVersion, expected))
        << "When the change was meant, write the new pair here. If fights now go differently, so do old replays: then "
           "also raise `replayVersion` in content/tables/BattleRevisionTable.json, once for each release.";
}

TEST(Determinism, TheStateNamesTheValueThatDiffers)
{
    const auto afterOneFrame = [](int32_t lostHp) {
        ScriptedFight fight;
        fight.Right().SyncHP(fight.Right().MaxHp() - lostHp);
        fight.Step();
        return fight.State();
    };
    const FightState whole = afterOneFrame(0);
    const FightState hurt = afterOneFrame(1);
    EXPECT_NE(whole.Hash(), hurt.Hash());
    EXPECT_THAT(Difference(whole, hurt), testing::StartsWith("right.character.currentHP"));
}
} // namespace
