#pragma once
#include "core/ids.h"
#include "core/time/DateTime.h"

#include <string>

namespace DBData {
// What the server keeps about any player.
class User {
public:
    virtual ~User() = default;

    void SetProfileCharacterIndex(int32_t index) { ProfileCharacterIndex = index; }

    void SetLastConnectTime(DateTime time) { LastConnectDate = time; }

    // Tells whether the signed-in player has connected a sign-in channel. Nothing calls this yet.
    bool IsConnectedChannel() const;

    // The server's number of the user.
    uint64_t Usn = 0;

    std::string AccountID;
    std::string Nickname;

    // The greeting and the fighter that the profile shows.
    std::string Message;
    int32_t ProfileCharacterIndex = 0;

    DateTime LastConnectDate;
    TeamDeckType ProfileTeamDeck{};
};
} // namespace DBData
