#pragma once
#include "app/scenes/SceneParam.h"

#include <cstdint>

namespace GameData {
// The argument of a scene that enters a room.
struct EnterArgument : SceneParam {
    EnterArgument() = default;

    EnterArgument(bool invited, int32_t roomID, bool isTeamDeckEmpty)
        : Invited(invited), RoomId(roomID), IsTeamDeckEmpty(isTeamDeckEmpty)
    {}

    bool Invited = false;
    int32_t RoomId = 0;
    bool IsTeamDeckEmpty = false;
};
} // namespace GameData
