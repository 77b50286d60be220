#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

namespace servers {
// Players whom the computer plays. The matchmaker calls them in for people who would wait in vain, and sends them away.
// Belongs to the servers' thread; no call may block it.
class ComputerPlayers {
public:
    virtual ~ComputerPlayers() = default;

    // Starts players who will sign in, search in this mode, accept and fight. They are about as strong as this account.
    // Returns their account ids; the list is shorter, or empty, when some can't be started.
    virtual std::vector<std::string> Call(int32_t modeIndex, const std::string& forAccountId, size_t count) = 0;

    // Whether this player's process has ended by itself, or could not be started.
    virtual bool IsLost(const std::string& accountId) = 0;

    // Ends this player's process. Does nothing when it has ended already.
    virtual void Dismiss(const std::string& accountId) = 0;
};
} // namespace servers
