#pragma once
#include "app/scenes/SceneManager.h"
#include "engine/scene/World.h"
#include "net/NetworkManager.h"
#include "net/web/NetworkManagerWEB.h"
#include "peers/Player.h"
#include "peers/StartTour.h"
#include "peers/World.h"
#include "tests/support/InstalledContent.h"

// The whole program on the local peers, with a new player who stands in the lobby.
class LobbySession {
public:
    LobbySession()
    {
        Application::Start({.content = TestApplicationFolder(), .data = m_folder.path, .headless = true});
        world.StartHost();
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

    peers::World world{{.built = &TestContent()}};
    peers::Player player;

private:
    void PlayToLobby()
    {
        peers::PlayToTitle(player);
        peers::EnterLobby(player);
        Rest();
    }

    TestFolder m_folder;
};
