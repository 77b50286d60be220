// Fights in which each fighter's skills are made at random. Two clients that look at them through other options, and of
// which one keeps guessing wrong, must see the same fight.
#include "app/settings/OptionManager.h"
#include "core/ids/settings.h"
#include "tests/battle/support/RandomPlayer.h"
#include "tests/battle/support/RandomSkills.h"

#include <cstdlib>
#include <map>

#include <gmock/gmock.h>

namespace {
constexpr int32_t RandomFightFrames = 600;

int32_t NumberFromEnvironment(const char* name, int32_t otherwise)
{
    const char* given = std::getenv(name);
    return given ? std::atoi(given) : otherwise;
}

void KeepBothStanding(const ScriptedFight& fight)
{
    fight.Left().limitMinimumHp = 1;
    fight.Right().limitMinimumHp = 1;
}

// Counts how often each kind of effect starts.
class StartCounter {
public:
    void Watch(const ScriptedFight& fight)
    {
        for (const Character* fighter : {&fight.Left(), &fight.Right()})
            for (const Skill* skill : fighter->battle->skillList())
                if (skill && skill->isCasting())
                    for (SkillEffectBase* effect : skill->CastingEffects())
                        Watch(*skill, effect);
    }

    std::map<std::string_view, int32_t> starts;

private:
    void Watch(const Skill& skill, SkillEffectBase* effect)
    {
        if (!effect)
            return;
        const bool hasStarted = effect->m_timeline.previousTime >= effect->StartNormalizedTime() ||
                                (effect->IsRunning() && skill.NormalizedTime() >= effect->StartNormalizedTime());
        bool& hadStarted = m_hadStarted[effect];
        if (hasStarted && !hadStarted)
            ++starts[ClassInfo::Of(*effect).name];
        hadStarted = hasStarted;
    }

    std::map<SkillEffectBase*, bool> m_hadStarted;
};

// One fight, as every client can repeat it.
class RandomFight {
public:
    explicit RandomFight(int32_t seed) : m_seed(seed) {}

    // Looks at the fight from one side, with options that belong to that side's client.
    FightSetUp SetUpFor(bool isLocalLeft) const
    {
        Random dice;
        dice.Seed(m_seed);
        const auto left = Fighter(dice.Range(1, 7));
        const auto right = Fighter(dice.Range(1, 7));
        const int32_t seed = m_seed;
        return {.left = left,
                .right = right,
                .isLocalLeft = isLocalLeft,
                .hasFullRage = true,
                .beforeSkills =
                    [seed](Character& fighter) {
                        const std::string& side = fighter.UserInfo->AccountID;
                        RandomSkills(side == "left" ? seed : ~seed, side).GiveTo(fighter);
                    },
                .afterBinding =
                    [seed, isLocalLeft](NetCodeBase&) {
                        Random options;
                        options.Seed(isLocalLeft ? seed + 1 : seed + 2);
                        for (SettingType type : {SettingType::CameraEffect, SettingType::Particle, SettingType::Vibrate,
                                                 SettingType::AutoGuard, SettingType::PostProcessing})
                            OptionManager::Instance()->SetValueInternal(type, float(options.Range(0, 2)));
                    }};
    }

    // Returns an empty text when both clients see the same. Otherwise names the first value that differs.
    std::string Compare(StartCounter& counter)
    {
        Record(counter);
        if (Repeat().empty())
            return "";

        // Reading a state takes longer than simulating it, so only now every frame is read.
        m_framesBetweenChecks = 1;
        StartCounter ignored;
        Record(ignored);
        return Repeat();
    }

private:
    bool IsRecordedLeft() const { return m_seed % 2 == 0; }

    void Record(StartCounter& counter)
    {
        ScriptedFight fight(SetUpFor(IsRecordedLeft()));
        KeepBothStanding(fight);
        RandomPlayers players(m_seed);
        m_inputs.clear();
        m_hashes.clear();
        for (int32_t frame = 1; frame <= RandomFightFrames; ++frame) {
            fight.Step(m_inputs.emplace_back(players.Next(fight)));
            if (frame % m_framesBetweenChecks == 0)
                m_hashes[frame] = fight.Hash();
            counter.Watch(fight);
        }
        EXPECT_EQ(fight.Frame(), RandomFightFrames);
        EXPECT_THAT(fight.errors, testing::IsEmpty());
    }

    bool Differs(const ScriptedFight& fight) const
    {
        const auto recorded = m_hashes.find(fight.Frame());
        return recorded != m_hashes.end() && recorded->second != fight.Hash();
    }

    // Plays the recorded inputs on the other client, which draws more slowly, and takes back guesses in between.
    std::string Repeat()
    {
        ScriptedFight fight(SetUpFor(!IsRecordedLeft()));
        KeepBothStanding(fight);
        RandomPlayers wrongPlayers(m_seed + 1);
        Random dice;
        dice.Seed(m_seed);

        // 1 is a rate of 60 frames a second, 2 is 30, and a change between both is 45.
        const int32_t mostTogether = dice.Range(1, 3);
        int32_t nextRollback = 1;
        while (fight.Frame() < RandomFightFrames) {
            const int32_t count = std::min(dice.Range(1, mostTogether + 1), RandomFightFrames - fight.Frame());
            fight.StepTogether(std::span(m_inputs).subspan(fight.Frame(), count));
            const int32_t frame = fight.Frame();
            if (Differs(fight))
                return Explain(frame, "simulated", fight.State());
            if (frame < nextRollback)
                continue;
            for (int32_t guesses = dice.Range(1, fight.Service().MaxPrediction + 1); guesses > 0; --guesses)
                fight.Guess(wrongPlayers.Next(fight));
            fight.Restore(frame);
            if (Differs(fight))
                return Explain(frame, "restored", fight.State());
            nextRollback = frame + dice.Range(1, 12);
        }
        EXPECT_THAT(fight.errors, testing::IsEmpty());
        return "";
    }

    std::string Explain(int32_t frame, std::string_view when, const FightState& state)
    {
        ScriptedFight fight(SetUpFor(IsRecordedLeft()));
        KeepBothStanding(fight);
        for (int32_t i = 0; i < frame; ++i)
            fight.Step(m_inputs[i]);
        std::string text = fmt::format("frame {}, {}: {}", frame, when, Difference(fight.State(), state));
        for (const Character* fighter : {&fight.Left(), &fight.Right()})
            for (const Skill* skill : fighter->battle->skillList()) {
                if (!skill || !(skill->isCasting() || skill->CancelFrame() > frame - 20))
                    continue;
                text += fmt::format("\n  {} {}{}:", fighter == &fight.Left() ? "left" : "right", skill->object->name,
                                    skill->isCasting() ? "" : " (ended)");
                for (SkillEffectBase* effect : skill->CastingEffects())
                    text += fmt::format(" {}", ClassInfo::Of(*effect).name);
            }
        return text;
    }

    int32_t m_seed;
    std::vector<FrameInputs> m_inputs;

    // The recorded states, by frame.
    std::map<int32_t, uint64_t> m_hashes;
    int32_t m_framesBetweenChecks = 10;
};
} // namespace

// Set FIGHT_SEED to try other fights, and FIGHT_COUNT to try more of them.
TEST(RandomFights, BothClientsStayInStepWhateverASkillDoes)
{
    const int32_t firstSeed = NumberFromEnvironment("FIGHT_SEED", 1);
    const int32_t count = NumberFromEnvironment("FIGHT_COUNT", 4);
    StartCounter counter;
    for (int32_t seed = firstSeed; seed < firstSeed + count; ++seed) {
        SCOPED_TRACE(fmt::format("FIGHT_SEED={} FIGHT_COUNT=1", seed));
        try {
            EXPECT_EQ(RandomFight(seed).Compare(counter), "");
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
        }
    }
    if (count < 1000)
        return;
    for (const ClassInfo* type : EffectClasses()) {
        fmt::print("{} {}\n", counter.starts[type->name], type->name);
        EXPECT_GE(counter.starts[type->name], count / 100) << type->name;
    }
}

// Whoever got stuck would stand there until the time is up. The fighters have the skills of the content.
TEST(RandomFights, WhoLetsGoOfEverythingCanMoveAgain)
{
    const int32_t firstSeed = NumberFromEnvironment("FIGHT_SEED", 1);
    const int32_t count = NumberFromEnvironment("FIGHT_COUNT", 4);
    constexpr int32_t LongestSkill = 420;
    for (int32_t seed = firstSeed; seed < firstSeed + count; ++seed) {
        SCOPED_TRACE(fmt::format("FIGHT_SEED={} FIGHT_COUNT=1", seed));
        Random dice;
        dice.Seed(seed);
        const auto left = Fighter(dice.Range(1, 7));
        const auto right = Fighter(dice.Range(1, 7));
        ScriptedFight fight({.left = left, .right = right, .hasFullRage = seed % 2 == 0});
        KeepBothStanding(fight);
        RandomPlayers players(seed);
        for (int32_t frame = 0; frame < RandomFightFrames; ++frame) {
            FrameInputs inputs = players.Next(fight);

            // In half of the fights both press the same at once. Two moves that begin together can hold both for ever.
            if (seed % 4 < 2)
                inputs.right.action = inputs.left.action;
            fight.Step(inputs);
        }
        for (int32_t frame = 0; frame < LongestSkill; ++frame)
            fight.Step();
        EXPECT_TRUE(fight.Left().IsIdle());
        EXPECT_TRUE(fight.Right().IsIdle());

        // Whoever stands at a wall can walk only one way. Both go the same way, as they would block each other.
        const auto places = [&] { return std::array{fight.Left().position().x, fight.Right().position().x}; };
        const auto walk = [&](float stick) {
            for (int32_t frame = 0; frame < 30; ++frame)
                fight.Step({{stick}, {stick}});
            return places();
        };
        const auto start = places();
        const auto there = walk(-1);
        const auto back = walk(1);
        for (const size_t side : {0, 1})
            EXPECT_TRUE(there[side] != start[side] || back[side] != there[side]);
    }
}
