#pragma once
// All servers that a client needs, in one process: the delivery network, the web API, the lobby server and the game
// server. docs/servers.md says what each does.
#include "builder/ContentBuilder.h"
#include "servers/TestRules.h"
#include "startup/ProgramSettings.h"

#include <atomic>
#include <memory>

namespace servers {
class Backend;
class ComputerPlayers;
class DeliveryNetwork;
class GameServer;
class LobbyServer;
class Matchmaker;
class WebApi;
struct Call;

struct BackendOptions {
    builder::ContentOptions content;

    // Content that is built already and outlives the backend. Without it, the backend builds `content`.
    const builder::BuiltContent* built = nullptr;

    // Without this file the accounts live in memory.
    std::string accountsFile;

    // Without this, the tutorial counts as done for a new account.
    bool newAccountsPlayTutorial = false;

    // Changes each new account, once it has what every player starts with. It may be empty.
    std::function<void(Call&)> setUpAccount;

    // Has the web API carry out a repeated request again, like a server that doesn't know the header Idempotency-Key.
    bool ignoresIdempotencyKeys = false;

    // The country in which the players have joined.
    std::string country = "US";

    // The folder of the desktop hosts' files. Without one, each lies in its client's data folder.
    std::string hostFolder;

    // The server time in milliseconds since 1970, asked from any thread. Without it the real time counts. With it, the
    // servers' time-outs run out only through Advance.
    std::function<int64_t()> clock;

    // Makes the players whom the computer plays, once the servers run. Without it, people wait for other people only.
    std::function<std::unique_ptr<ComputerPlayers>(Backend&)> makeComputerPlayers;

    // With 0 a server takes a free port.
    int32_t deliveryPort = 0;
    int32_t webPort = 0;
    int32_t lobbyPort = 0;
    int32_t gamePort = 0;
};

// The servers run on 127.0.0.1 for as long as this object lives.
class Backend {
public:
    explicit Backend(BackendOptions options = {});
    ~Backend();

    // What the client of that name needs in order to find the servers.
    ProgramSettings SettingsFor(std::string_view client) const;

    // For tests. These make the servers misbehave, and tell what they were asked: see TestRules.
    TestRule On(std::string subject) { return rules.On(std::move(subject)); }

    void Release() { rules.Release(); }

    std::vector<SeenRequest> Seen(std::string_view pattern = "*") const { return rules.Seen(pattern); }

    // The server time in milliseconds since 1970. When somebody sets the system's clock, it goes on as before until the
    // next start. The clients couldn't follow: what they know of waits and limits would end that much earlier or later.
    int64_t Now() const;

    // The milliseconds on which the servers' time-outs run. They stand still while the computer sleeps, and with
    // options.clock.
    int64_t SteadyNow() const;

    // Moves both times on.
    void Advance(double seconds);

    // Waits until the thread of the lobby server and the game server has had its turn.
    void AwaitServerThread();

    const builder::BuiltContent& Content() const { return options.built ? *options.built : m_content; }

    DeliveryNetwork& Delivery() { return *m_delivery; }

    WebApi& Web() { return *m_web; }

    LobbyServer& Lobby() { return *m_lobby; }

    GameServer& Game() { return *m_game; }

    // Says in one line where the servers listen.
    std::string Addresses() const;

    // The server configuration as JSON, with the servers' addresses in it.
    std::string Configuration() const;

    // Serves another configuration from now on.
    void ServeConfiguration(std::string_view json);

    const BackendOptions options;

    // The secret from which the desktop host and the web API derive a session's cipher. It is new in every backend.
    const std::string cipherSecret;

    TestRules rules;

    // So many people must search in a mode before the computer's players take the seats that are left. It may change at
    // any time.
    std::atomic<size_t> fewestPeople = 1;

private:
    builder::BuiltContent m_content;
    std::atomic<int64_t> m_advanced = 0; // milliseconds

    // When the computer was started, in milliseconds since 1970, by the system's clock at the start of this backend.
    const int64_t m_bootTime;

    // These go into the configuration. The constructor sets them as it opens the servers.
    std::string m_webAddress;
    int32_t m_lobbyPort = 0;

    std::unique_ptr<DeliveryNetwork> m_delivery;
    std::unique_ptr<WebApi> m_web;
    std::unique_ptr<LobbyServer> m_lobby;
    std::unique_ptr<GameServer> m_game;
    std::unique_ptr<ComputerPlayers> m_computerPlayers;
    std::unique_ptr<Matchmaker> m_matchmaker;
};
} // namespace servers
