#include "bots/duel/FightRecorder.h"
#include "tests/battle/support/RandomPlayer.h"
#include "tests/engine/TestFolder.h"

#include <gmock/gmock.h>

namespace {
struct Client {
    std::string name;
    bool isLeft = true;

    // Guesses wrong inputs now and then, and takes them back.
    bool rollsBack = false;

    // A fault of this client alone: in that frame the right fighter loses a hit point more.
    int32_t faultyFrame = 0;
};

// Plays the same 200 frames on each client. Returns the client's data folder, which lies in `parent`.
std::string PlayRecorded(const TestFolder& parent, const Client& client)
{
    const std::string folder = parent.path + "/" + client.name;
    const bots::FightRecorder recorder(folder);
    ScriptedFight fight({.isLocalLeft = client.isLeft});
    RandomPlayers players(3);
    RandomPlayers wrongPlayers(4);
    while (fight.Frame() < 200) {
        const int32_t frame = fight.Frame() + 1;
        if (client.rollsBack && frame % 20 == 0) {
            for (int32_t guesses = 0; guesses < 5; ++guesses)
                fight.Guess(wrongPlayers.Next(fight));
            fight.Restore(frame - 1);
        }
        if (frame == client.faultyFrame)
            fight.Right().SetCurrentHP(fight.Right().currentHp() - 1);
        fight.Step(players.Next(fight));
    }
    EXPECT_THAT(fight.errors, testing::IsEmpty());
    return folder;
}

TEST(FightRecorder, CountsTheGuardedBlowsUpToTheEndFrame)
{
    const TestFolder folder;
    std::vector<int32_t> guardedFrames;
    {
        const bots::FightRecorder recorder(folder.path);
        ScriptedFight fight;
        while (fight.Frame() < 200) {
            const bool isFar = fight.Frame() < 40;
            fight.Step({.left = {isFar ? StickTowards(fight.Left(), fight.Right()) : 0,
                                 isFar ? AnimationState::None : AnimationState::Combo},
                        .right = {0, AnimationState::Guard}});
            if (fight.Right().battle->LastGuardFrame() == fight.Frame())
                guardedFrames.push_back(fight.Frame());
        }
    }
    ASSERT_GE(guardedFrames.size(), 2u);
    const auto count = static_cast<int32_t>(guardedFrames.size());
    EXPECT_THAT(bots::CountGuardedBlows(folder.path, 1, 200), testing::ElementsAre(0, count));
    EXPECT_THAT(bots::CountGuardedBlows(folder.path, 1, guardedFrames.back() - 1), testing::ElementsAre(0, count - 1));
}

TEST(FightRecorder, NamesTheFirstValueInWhichTwoClientsDiffer)
{
    const TestFolder folder;
    const std::string one = PlayRecorded(folder, {.name = "one"});
    const std::string two = PlayRecorded(folder, {.name = "two", .isLeft = false, .rollsBack = true});
    EXPECT_EQ(bots::FirstDifference(one, two, 2), "");

    const std::string faulty = PlayRecorded(folder, {.name = "faulty", .isLeft = false, .faultyFrame = 81});
    EXPECT_THAT(bots::FirstDifference(one, faulty, 2),
                testing::MatchesRegex("round 1, frame 81: right.character.currentHP [0-9.]+ / [0-9.]+"));
}
} // namespace
