#pragma once
#include "core/ids/net.h"
#include "net/realtime/RealtimeFwd.h"

#include <string>

namespace TCPData {
using UserState = ids::TCPData_UserState;

// A player as the lobby server knows it.
struct User {
    std::string AccountID;

    // A number of UserState.
    int32_t State = 0;

    std::string PID;
    int32_t ServerID = 0;
};

namespace Utils {
// Tells a player why it is no longer in the room.
std::string GetKickMessage(c2s::eLEAVE_ROOM_TYPE reason);
} // namespace Utils
} // namespace TCPData
