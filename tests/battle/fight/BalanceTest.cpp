// Lets fights be fought out by players of different kinds, and counts who wins.
#include "bots/opponents/PlanPlayer.h"
#include "tests/battle/support/ScriptedFight.h"

#include <cstdlib>

#include <fmt/ranges.h>
#include <gmock/gmock.h>

using bots::OpponentSkill;
using bots::PlanPlayer;

namespace {
const int32_t FighterCount = static_cast<int32_t>(NamesOf(Fighter{}).size());

struct Score {
    int32_t left = 0;
    int32_t right = 0;
};

// Returns what the round adds to the score: nothing after a draw.
template <class LeftPlayer, class RightPlayer>
Score PlayRound(Fighter left, Fighter right, LeftPlayer leftPlayer, RightPlayer rightPlayer)
{
    constexpr int32_t LongestRound = 120 * 60; // frames
    ScriptedFight fight({.left = left, .right = right});
    while (!fight.IsOver() && fight.Frame() < LongestRound) {
        const Character& a = fight.Left();
        const Character& b = fight.Right();
        fight.Step({leftPlayer.Next(a, b), rightPlayer.Next(b, a)});
    }
    EXPECT_TRUE(fight.IsOver());
    EXPECT_THAT(fight.errors, testing::IsEmpty());
    if (!fight.outcome || fight.outcome->isDraw)
        return {};
    return {.left = fight.outcome->loser == "right", .right = fight.outcome->loser == "left"};
}

// Walks in and taps "Attack", as people do in their first matches.
struct AttackTapper {
    PadInput Next(const Character& fighter, const Character& opponent)
    {
        constexpr float Reach = 1.3f;
        constexpr int32_t FramesPerTap = 10;
        if (std::abs(opponent.position().x - fighter.position().x) > Reach)
            return {StickTowards(fighter, opponent)};
        return {0, ++frame % FramesPerTap < 3 ? AnimationState::Combo : AnimationState::None};
    }

    int32_t frame = 0;
};

int32_t RoundCount()
{
    const char* given = std::getenv("BALANCE_ROUNDS");
    return given ? std::atoi(given) : 1;
}

bool IsChosen(Fighter one, Fighter other)
{
    const char* pair = std::getenv("BALANCE_PAIR");
    return !pair || pair == fmt::format("{}-{}", NameOf(one), NameOf(other));
}

// Lets somebody fight opponents who are meant for players of that rating, and prints how many rounds were won, drawn
// and lost. All pairs of fighters take their turn, on both sides.
template <class MakePlayer>
void MeasureAgainst(std::string_view kind, int32_t rating, const MakePlayer& makePlayer)
{
    std::array<int32_t, 3> results = {};
    for (int32_t round = 0; round < RoundCount(); ++round) {
        const auto fighter = static_cast<Fighter>(1 + round % FighterCount);
        const auto opponent = static_cast<Fighter>(1 + round / FighterCount % FighterCount);
        const auto player = makePlayer(fighter, round);
        const PlanPlayer opponentPlayer(opponent, ~round, bots::SkillFor(rating));
        const bool isLeft = round / (FighterCount * FighterCount) % 2 == 0;
        const Score score = isLeft ? PlayRound(fighter, opponent, player, opponentPlayer)
                                   : PlayRound(opponent, fighter, opponentPlayer, player);
        const int32_t won = isLeft ? score.left : score.right;
        const int32_t lost = isLeft ? score.right : score.left;
        ++results[won ? 0 : lost ? 2 : 1];
    }
    fmt::print("{} {} {}\n", kind, rating, fmt::join(results, " "));
}
} // namespace

// content/measure-balance sets the number of rounds for each pair, and plays the pairs side by side.
TEST(Balance, EachPairFightsItOut)
{
    for (int32_t one = 1; one <= FighterCount; ++one)
        for (int32_t other = one + 1; other <= FighterCount; ++other) {
            const auto first = static_cast<Fighter>(one);
            const auto second = static_cast<Fighter>(other);
            if (!IsChosen(first, second))
                continue;
            SCOPED_TRACE(fmt::format("{} against {}", NameOf(first), NameOf(second)));
            int32_t firstWins = 0;
            int32_t secondWins = 0;
            for (int32_t round = 0; round < RoundCount(); ++round) {
                const bool isSwapped = round % 2 == 1;
                const Fighter left = isSwapped ? second : first;
                const Fighter right = isSwapped ? first : second;
                const Score score = PlayRound(left, right, PlanPlayer(left, round), PlanPlayer(right, ~round));
                firstWins += isSwapped ? score.right : score.left;
                secondWins += isSwapped ? score.left : score.right;
            }
            fmt::print("{} {} {} {}\n", NameOf(first), NameOf(second), firstWins, secondWins);
        }
}

// content/measure-strength plays this for several ratings side by side.
TEST(Strength, OpponentsFightPlayersOfTheirRating)
{
    const char* given = std::getenv("STRENGTH_RATING");
    const int32_t rating = given ? std::atoi(given) : 500;
    MeasureAgainst("tapper", rating, [](Fighter, int32_t) { return AttackTapper(); });
    MeasureAgainst("planner", rating, [](Fighter fighter, int32_t seed) { return PlanPlayer(fighter, seed); });
}

TEST(Strength, GrowsWithTheRating)
{
    OpponentSkill before = bots::SkillFor(0);
    for (int32_t rating = 0; rating <= 3000; rating += 10) {
        SCOPED_TRACE(rating);
        const OpponentSkill skill = bots::SkillFor(rating);
        EXPECT_LE(skill.reactionFrames, before.reactionFrames);
        EXPECT_GE(skill.guard, before.guard);
        EXPECT_GE(skill.followUp, before.followUp);
        EXPECT_LE(skill.hesitation, before.hesitation);
        before = skill;
    }
    EXPECT_EQ(before.reactionFrames, OpponentSkill().reactionFrames);
    EXPECT_EQ(before.hesitation, OpponentSkill().hesitation);
}

TEST(Strength, ABeginnerLosesMostRoundsToAnExpert)
{
    // The expert wins 185 rounds of 200, and any change of Ash brings other rounds.
    int32_t wins = 0;
    for (int32_t seed = 0; seed < 9; ++seed)
        wins += PlayRound(Fighter::Ash, Fighter::Ash, PlanPlayer(Fighter::Ash, seed, bots::SkillFor(3000)),
                          PlanPlayer(Fighter::Ash, ~seed, bots::SkillFor(0)))
                    .left;
    EXPECT_GE(wins, 6);
}
