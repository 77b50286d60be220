#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace servers {
class Backend;
struct Account;
struct Call;

// Plays the web API of the game and of the wallet platform: the wire format, the sessions and the accounts. What the
// calls of a signed-in player do stands in rules/; a path that lacks its rule is refused, and the log has an error.
//
// Its misbehaviours are named by path, as in "web player/profile". Code answers that result code. Body lays a JSON
// object's members over the answer, where null removes one; any other text is sent in place of the answer. After Code,
// Never and Cut the account is unchanged.
//
// A request that comes again with the same Idempotency-Key gets its first reply again, if it has changed the account.
// Code doesn't apply to it, since no server refuses what it has done.
//
// Any thread may use it, but not a rule, which already holds its lock.
class WebApi {
public:
    // Reads the backend's accounts file, if there is one. Throws std::runtime_error when that is damaged.
    explicit WebApi(Backend& backend);
    ~WebApi();

    // For example "http://127.0.0.1:40111".
    std::string Address() const;

    // Tells whether the account's latest session was given this key.
    bool IsCertKeyOf(const std::string& accountId, const std::string& certKey) const;

    // What the lobby server wants to see at a login.
    struct Credentials {
        std::string accountId;
        std::string certKey;
    };

    // Starts a session for a player who has no client, such as a test's opponent. A new player gets an account.
    Credentials SignIn(const std::string& playerId);

    // An account for a player whom the computer plays.
    struct Guest {
        std::string accountId;
        int64_t usn = 0;

        // Whoever knows this can sign in as the guest, so only the guest's process is told.
        std::string playerId;
    };

    // Lets the rival of the ranking take part whose rating is nearest to that of this account. Those with the user
    // numbers `others` are left out, and so are the last few who were invited for this account. The guest has what a
    // new account has, and is forgotten after some later ones.
    Guest InviteRival(const std::string& forAccountId, const std::vector<int64_t>& others);

    // Returns copies of the players' accounts, without those of the computer's players.
    std::vector<Account> Accounts() const;

    // Returns a copy. Throws std::out_of_range when there is no such account.
    Account AccountOf(const std::string& accountId) const;

    // Changes an account as a rule would, for the game server and for tests. Throws like AccountOf; when `change`
    // throws, the account stays as it was.
    void Change(const std::string& accountId, const std::function<void(Call&)>& change);

private:
    class Server;

    std::unique_ptr<Server> m_server;
};
} // namespace servers
