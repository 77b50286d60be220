// Plays each fighter by its plan, and counts who wins.
#include "peers/opponents/PlanPlayer.h"
#include "tests/battle/support/ScriptedFight.h"

#include <cstdlib>

#include <gmock/gmock.h>

using peers::PlanPlayer;

namespace {
struct Score {
    int32_t left = 0;
    int32_t right = 0;
};

// Returns what the round adds to the score: nothing after a draw.
Score PlayRound(Fighter left, Fighter right, int32_t seed)
{
    constexpr int32_t LongestRound = 120 * 60; // frames
    ScriptedFight fight({.left = left, .right = right});
    PlanPlayer leftPlayer(left, seed);
    PlanPlayer rightPlayer(right, ~seed);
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
} // namespace

// content/measure-balance sets the number of rounds for each pair, and plays the pairs side by side.
TEST(Balance, EachPairFightsItOut)
{
    for (int32_t one = 1; one <= 6; ++one)
        for (int32_t other = one + 1; other <= 6; ++other) {
            const auto first = static_cast<Fighter>(one);
            const auto second = static_cast<Fighter>(other);
            if (!IsChosen(first, second))
                continue;
            SCOPED_TRACE(fmt::format("{} against {}", NameOf(first), NameOf(second)));
            int32_t firstWins = 0;
            int32_t secondWins = 0;
            for (int32_t round = 0; round < RoundCount(); ++round) {
                const bool isSwapped = round % 2 == 1;
                const Score score = isSwapped ? PlayRound(second, first, round) : PlayRound(first, second, round);
                firstWins += isSwapped ? score.right : score.left;
                secondWins += isSwapped ? score.left : score.right;
            }
            fmt::print("{} {} {} {}\n", NameOf(first), NameOf(second), firstWins, secondWins);
        }
}
