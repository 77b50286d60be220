#pragma once
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

namespace GameData {
class OtherUser;
}

// The other players of the current match. Account ids are compared exactly. The store survives a restart of the game:
// whoever starts a match clears it first.
class OtherInfo {
public:
    using UserPtr = std::shared_ptr<GameData::OtherUser>;

    static OtherInfo* Instance();

    const std::vector<UserPtr>& Iter() const { return m_otherInfoList; }

    // Returns the main opponent, who is the first in the list, or null.
    UserPtr GetOtherUser() const;

    // Returns null for an unknown account.
    UserPtr GetOtherUser(std::string_view accountID) const;

    // Appends the user, and removes an earlier entry of the same account. Does nothing for null.
    void AddOtherInfo(UserPtr user);

    void RemoveOtherInfo(const GameData::OtherUser& user);
    void RemoveOtherInfo(std::string_view accountID);

    // Keeps leftSideUser.
    void ClearAll() { m_otherInfoList.clear(); }

    // Returns 0 for an unknown account. Nothing calls this yet.
    uint64_t GetOtherUserUsn(std::string_view accountID) const;

    // Nothing calls this yet.
    int32_t GetOtherUserCount() const { return static_cast<int32_t>(m_otherInfoList.size()); }

    // Who plays the left side in practice and in replays. An online match leaves the last value here, so it must not
    // read this.
    UserPtr leftSideUser;

private:
    std::vector<UserPtr> m_otherInfoList;
};
