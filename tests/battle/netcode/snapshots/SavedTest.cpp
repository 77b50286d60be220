#include "../../WithDuelClock.h"
#include "battle/netcode/snapshots/FixedList.h"
#include "battle/netcode/snapshots/Saved.h"
#include "tests/support/LoggedProblems.h"

#include <gtest/gtest.h>

namespace {
using SyncSimulation::GameStateObjectPool;

struct SpinMemento {
    int32_t turns = 0;
    FixedList<int32_t, 3> marks;
    FIELDS(SpinMemento, turns, marks)
};

struct Spinner : StateOwner {
    Saved<SpinMemento> first{this};
    Saved<SpinMemento> second{this};

    void SaveFrames(int32_t from, int32_t to, int32_t offset = 0)
    {
        for (int32_t frame = from; frame <= to; ++frame) {
            SyncClock::current->m_currentFrame = frame;
            first.turns = frame + offset;
            second.turns = -first.turns;
            SaveStates();
        }
    }

    bool RestoreFrame(int32_t frame)
    {
        SyncClock::current->m_currentFrame = frame;
        return RestoreStates();
    }
};

using Snapshots = WithDuelClock;
} // namespace

TEST_F(Snapshots, OnlyTheLastFramesCanBeRestored)
{
    struct Case {
        const char* what;
        int32_t lastSaved, restored;
        bool isKept;
    };

    const Case cases[] = {
        {"the oldest of thirteen", 20, 8, true},
        {"the one before it", 20, 7, false},
        {"a frame to come", 20, 21, false},
        {"frame 0, while slots are empty", 3, 0, false},
    };
    GameStateObjectPool::Allocate(12);
    LoggedProblems problems;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Spinner spinner;
        spinner.SaveFrames(0, c.lastSaved);
        EXPECT_EQ(spinner.RestoreFrame(c.restored), c.isKept);
        EXPECT_EQ(spinner.first.turns, c.isKept ? c.restored : c.lastSaved);
        EXPECT_EQ(spinner.second.turns, -spinner.first.turns);
    }
    EXPECT_EQ(problems.Take().size(), 1);
}

TEST_F(Snapshots, TheLaterSaveOfAFrameCountsAndARestoreForgetsAll)
{
    GameStateObjectPool::Allocate(12);
    Spinner spinner;
    spinner.SaveFrames(1, 5);
    spinner.SaveFrames(3, 4, 100);
    EXPECT_TRUE(spinner.RestoreFrame(3));
    EXPECT_EQ(spinner.first.turns, 103);
    EXPECT_FALSE(spinner.RestoreFrame(5));
}

TEST_F(Snapshots, ThePoolRefillsAndHandsOutClearedRings)
{
    EXPECT_EQ(GameStateObjectPool::Pop<SpinMemento>(), nullptr);
    GameStateObjectPool::Allocate(12);
    for (int32_t i = 0; i < 200; ++i)
        GameStateObjectPool::Pop<SpinMemento>();
    auto ring = GameStateObjectPool::Pop<SpinMemento>();
    EXPECT_EQ(GameStateObjectPool::SpareCount<SpinMemento>(), 4u);

    SyncClock::current->m_currentFrame = 7;
    ring->Push({});
    EXPECT_TRUE(ring->isExitsFrame(7));
    GameStateObjectPool::Push(std::move(ring));
    EXPECT_FALSE(GameStateObjectPool::Pop<SpinMemento>()->isExitsFrame(7));
}

TEST(FixedList, RemovedElementsLeaveNoTrace)
{
    SpinMemento used, fresh;
    for (int32_t mark : {1, 2, 3})
        used.marks.push_back(mark);
    EXPECT_FALSE(used.marks.push_back(4));
    EXPECT_TRUE(used.marks.Remove(2));
    EXPECT_FALSE(used.marks.Remove(2));
    for (int32_t mark : {1, 3})
        fresh.marks.push_back(mark);
    EXPECT_EQ(Difference(used, fresh), "");
}
