#pragma once
#include "app/scenes/SceneManager.h"
#include "bots/Player.h"
#include "bots/StartTour.h"
#include "engine/scene/World.h"
#include "net/NetworkManager.h"
#include "net/web/NetworkManagerWEB.h"
#include "phone/DesktopHost.h"
#include "servers/Backend.h"
#include "servers/web/Points.h"
#include "tests/support/InstalledContent.h"

// The whole program on local servers, with a new player who stands in the lobby.
class LobbySession {
public:
    LobbySession()
    {
        Application::Start({.content = TestApplicationFolder(), .data = m_folder.path, .headless = true});
        host = phone::StartDesktopHost(backend);
        player.letServersWork = [this] { backend.AwaitServerThread(); };
        OpenFirstScene();
        PlayToLobby();
    }

    ~LobbySession() { Application::Reset(); }

    // Restarts the game, and plays to the lobby again.
    void Restart()
    {
        SceneManager::RestartGame();
        player.WaitUntil("the intro", [] { return World::ActiveScene() == "0.IntroScene"; });
        PlayToLobby();
    }

    // Waits until the replies have come and the screen's animations are over.
    void Rest()
    {
        player.WaitUntil("the web API", [] { return NetworkManager::WEB()->IsIdle(); });
        player.Wait(1);
    }

    servers::Backend backend{{.built = &TestContent(), .setUpAccount = servers::GivePlentyOfPoints}};
    std::unique_ptr<phone::DesktopHost> host;
    bots::Player player;

private:
    void PlayToLobby()
    {
        bots::PlayToTitle(player);
        bots::EnterLobby(player);
        Rest();
    }

    TestFolder m_folder;
};
