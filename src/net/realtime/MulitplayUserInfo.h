#pragma once
#include "core/ids.h"
#include "core/ids/net.h"

#include <cstdint>
#include <string>

namespace TCPData {
using LatencyState = ids::TCPData_LatencyState;
using ClientLeaveRoomReason = ids::TCPData_ClientLeaveRoomReason;

// One player's latency in a duel.
class MulitplayUserInfo {
public:
    explicit MulitplayUserInfo(std::string accountID, int32_t state = 0) : AccountID(std::move(accountID)), State(state)
    {}

    void SetState(int32_t state) { State = state; }

    // Stores the latency and tells the HUD. Above the limit it also warns the duel scene, which doesn't listen yet.
    void SetLatecny(int32_t milliseconds, int64_t badLatencyDurationTime);

    std::string AccountID;
    int32_t State;
    int32_t LatencyMilliSeconds = 0;
};
} // namespace TCPData
