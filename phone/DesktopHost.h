#pragma once
// The stand-in for the publisher's SDK, which on a phone signs the player in and has the store.
#include "startup/ProgramSettings.h"

#include <functional>
#include <memory>

namespace servers {
class Backend;
class TestRules;
} // namespace servers

namespace phone {
class HostState;

struct DesktopHostOptions {
    // The cipher of a session is HMAC-SHA256 of the game token under this secret: 16 bytes of key, then 16 of vector.
    std::string cipherSecret;
    std::string gameCode = "dev";
    std::string country = "US";
    std::string region = "GLOBAL";

    // The channel that a new player has linked from the start, or 0 for a guest.
    int32_t linkedChannel = 29;

    // Keeps the player's identity; deleting it is a fresh install. A bare name means a file in the data folder.
    // Without a file the identity lives in memory.
    std::string file;

    std::vector<StoreProduct> storeProducts;

    // The subjects are "host " and the operation, such as "host signIn"; a view's is "host webView show". A test can
    // send "host reward", "host deepLink" and "host channelSignIn". The rules must outlive the host.
    servers::TestRules* rules = nullptr;
};

// Plays the Java side of the publisher's SDK on a desktop. It runs on the client's main thread, and its answers arrive
// in a later frame. Views open and close by themselves. Once it is destroyed, calls give empty values and no answer.
class DesktopHost {
public:
    explicit DesktopHost(DesktopHostOptions options = {});

    // Pays for the wallet's transaction of this id, and tells whether that has worked.
    using PaymentPage = std::function<bool(const std::string& transactionId)>;

    // Without a page of its own, the host reports every payment as made.
    void SetPaymentPage(PaymentPage page);

    void RaiseDeepLink(const std::string& uri);

private:
    std::shared_ptr<HostState> m_state;
};

// Makes `settings` the program's own, and stands in for the phone and for the SDK as they say. This is all that a
// client needs whose servers run in another process.
std::unique_ptr<DesktopHost> StartDesktopHost(const ProgramSettings& settings, servers::TestRules* rules = nullptr);

// The same for a client whose servers run in this process. They tell clients apart by this name, and must outlive the
// host. Call it on the main thread once the engine has started.
[[nodiscard]] std::unique_ptr<DesktopHost> StartDesktopHost(servers::Backend& backend, std::string_view client = "one");
} // namespace phone
