#pragma once
#include "core/ids/netcode.h"
#include "core/time/SyncClock.h"

#include <gtest/gtest.h>

// Runs a test on a duel's clock of its own, whose frames last a quarter of a second.
class WithDuelClock : public testing::Test {
protected:
    void SetUp() override { m_before = std::exchange(SyncClock::current, &m_clock); }

    void TearDown() override { SyncClock::current = m_before; }

private:
    SyncClock m_clock{
        .m_enableSync = true, .IsSync = SyncSimulation_SyncState::Success, .m_fixedTime = 0.25f, .m_isInFrame = true};
    SyncClock* m_before = nullptr;
};
