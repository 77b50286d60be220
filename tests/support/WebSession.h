#pragma once
#include "data/messages/SessionMessages.h"
#include "data/model/account/MyInfo.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/inventory/ItemInventory.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/web/GameSession.h"
#include "net/web/NetworkManagerWEB.h"
#include "phone/DesktopHost.h"
#include "servers/Backend.h"
#include "servers/web/Account.h"
#include "servers/web/WebApi.h"
#include "startup/VelquorSLogic.h"
#include "tests/support/InstalledContent.h"
#include "tests/support/RichAccount.h"

#include <thread>

#include <gtest/gtest.h>

// The fixture of a test that calls the web API of a backend, without playing the start's screens. LogIn takes the steps
// up to a loaded profile; the account is then "P00001".
struct WebSession : testing::Test {
    explicit WebSession(servers::BackendOptions options = {.built = &TestContent(), .setUpAccount = MakeRich})
        : backend(std::move(options))
    {}

    static NetworkManagerWEB* Web() { return NetworkManager::WEB(); }

    // The frames are so short that no time-out of the client runs out on a slow machine.
    static void StepUntil(const std::function<bool()>& isDone)
    {
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!isDone()) {
            if (std::chrono::steady_clock::now() > deadline)
                throw std::runtime_error("the wait does not end");
            Application::Step(1e-6);
            std::this_thread::sleep_for(std::chrono::microseconds(50));
        }
    }

    // Waits until every request has been answered.
    static void Settle()
    {
        StepUntil([] { return Web()->IsIdle(); });
    }

    static ServerConfig::Fetched FetchConfiguration()
    {
        ServerConfig::Fetched fetched;
        ServerConfig::FetchServerConfig({Web(), [&](const ServerConfig::Fetched& result) { fetched = result; }});
        StepUntil([&] { return fetched.result != ServerConfig::CheckVersionUp::NotYet; });
        return fetched;
    }

    static void Configure()
    {
        const ServerConfig::Fetched fetched = FetchConfiguration();
        ServerConfig::ParseConfigServerInfo(fetched.Entry(fetched.Target()));
    }

    static void SignIn()
    {
        VelquorSLogic::InitializeSDK();
        VelquorSLogic::ProcessSignIn([] {});
        StepUntil(VelquorSLogic::SessionCreated);
    }

    // Returns whether the account exists.
    static bool StartSession()
    {
        bool exists = false;
        GameSession::StartGameSession({Web(), [&](const auto& reply) { exists = reply.Route.has_value(); }});
        Settle();
        return exists;
    }

    static void LoadAccount(bool exists)
    {
        MyInfo::CharacterCardManager()->Initialize();
        MyInfo::ItemInventory()->Initialize();
        if (!exists)
            Web()->Send_SessionCreate("", 0, {});
        Web()->Send_PlayerProfile({});
        Settle();
    }

    void LogIn()
    {
        StartWithInterface();
        host = phone::StartDesktopHost(backend);
        Configure();
        SignIn();
        LoadAccount(StartSession());
    }

    // Returns the body of the last request to this path.
    Json LastRequest(const std::string& path) const
    {
        const auto seen = backend.Seen("web " + path);
        return seen.empty() ? Json() : ParseJson(seen.back().body);
    }

    servers::Backend backend;
    std::unique_ptr<phone::DesktopHost> host;
};
