#include "lobby/home/SceneLobby_Lobby.h"

#include "app/popups/ToolsQuit.h"
#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneFactory.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "battle/ui/options/OptionSettingController.h"
#include "modes/practice/CanvasPopup_PracticeMatchLobby.h"

// The buttons of the lobby's engine scene.
struct LobbyMenu : Component {
    void OnClickPractice() { CanvasPopup_PracticeMatchLobby::Open(); }

    void OnClickOptions() { OptionSettingController::OpenOptionPopup(); }

    void OnClickQuit() { Ombrine::Tools::ShowGameQuit(); }

    FIELDS_OF(LobbyMenu, Component)
    METHODS(LobbyMenu, OnClickPractice, OnClickOptions, OnClickQuit)
};

REGISTER(LobbyMenu);

static const bool s_registersLobby = SceneFactory::Register<SceneLobby_Lobby>(SceneType::Lobby);

void SceneLobby_Lobby::Enter(SceneParamPtr)
{
    LoadingProcess();
}

void SceneLobby_Lobby::LoadingProcess()
{
    SceneManager::ClearSceneOnLobby();
    LoadManager::Instance()->AddLoadAssetScene("2.LobbyScene");
    LoadManager::Instance()->AddLoadAsset(eUIType::P_PracticeSelect_canvas);
    StartLoading();
}

// A new player finds two fighters chosen, and can start at once.
void SceneLobby_Lobby::Initialize()
{
    if (LocalPrefsManager::PracticeLeftSelected() == 0)
        LocalPrefsManager::SetPracticeLeftSelected(1);
    if (LocalPrefsManager::PracticeRightSelected() == 0)
        LocalPrefsManager::SetPracticeRightSelected(2);
}

void SceneLobby_Lobby::InitializeUI()
{
    CanvasPopup_PracticeMatchLobby::Open();
}

void SceneLobby_Lobby::EscapeEvent()
{
    Ombrine::Tools::ShowGameQuit();
}
