#include "lobby/home/SceneLobby_Lobby.h"

#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneFactory.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "battle/combat/managers/CharacterManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "core/ids/scenes.h"
#include "core/ids/tables.h"
#include "core/ids/views.h"
#include "core/text/StringDefine.h"
#include "data/model/account/MyInfo.h"
#include "economy/purchase/VyrIAPManager.h"
#include "economy/seasons/SeasonManager.h"
#include "lobby/home/Controller_Lobby.h"
#include "net/NetworkManager.h"
#include "net/web/calls/RenewCalls.h"

static const bool s_registersLobby = SceneFactory::Register<SceneLobby_Lobby>(SceneType::Lobby);

void SceneLobby_Lobby::Enter(SceneParamPtr args)
{
    RenewCalls::EnableRenew = true;
    m_deleteObject = false;

    // The controller has to outlive the loading of the lobby's engine scene.
    SceneObject* host = SceneObject::Create("Lobby");
    World::KeepAcrossLoads(host);
    Controller = host->Add<Controller_Lobby>();
    Controller->Enter(args.get());

    NetworkManager::ConnectLobbyServer();
    LocalPrefsManager::SaveLoginDayIfDateChanged();
    InGameManager::SetModeType(ModeType::None);
    LoadingProcess();
}

void SceneLobby_Lobby::LoadingProcess()
{
    static constexpr eUIType views[] = {eUIType::V_Matching_canvas, eUIType::V_TopMenu_canvas, eUIType::V_Lobby_canvas,
                                        eUIType::V_AchievementComplete_canvas};
    LoadManager* loader = LoadManager::Instance();
    CharacterManager::Instance()->LobbyRemoveAll(MyInfo::Instance()->GetSelectedTeamDeck().get());
    loader->AddLoadAssetScene("2.LobbyScene");
    if (!SoundManager::Instance()->InitSoundList())
        loader->AddLoadAsset(LoadAssetType::Text, StringDefine::SoundListAssetFullPath);
    UIManager::Instance->AddLoadAssetClean(views);
    CharacterManager::Instance()->RemoveAll();
    StartLoading([this] { LoadingEnd(); });
}

void SceneLobby_Lobby::LoadingEnd()
{
    SoundManager::Instance()->LoadSoundListAsset();
    SceneManager::ClearSceneOnLobby();
    Initialize();
    InitializeUI();
}

void SceneLobby_Lobby::Initialize()
{
    MyInfo::IAPManager()->InitializeOnGameLobby();
    Controller->Initialize();
}

void SceneLobby_Lobby::InitializeUI()
{
    UIManager::Instance->PreLoadInGameLoadingScreenUI();
    Controller->InitializeView();

    // The title's logo would lie over the lobby in the first frame without the cover.
    UIManager::Instance->DeleteTrash();
    Controller->CameraInitialize();
    Controller->PlayBGM();
    Controller->RequestPopupStoreQtyList();
    NetworkManager::WEB<RenewCalls>()->StartLobbyRenewInterval();
    Controller->RequestLobbyInfo();
    m_deleteObject = true;
}

void SceneLobby_Lobby::UpdateScene()
{
    if (!std::exchange(m_deleteObject, false))
        return;
    UIManager::Instance->ShowLoadingScreen(false);
    UIManager::Instance->DeleteTrash();
}

bool SceneLobby_Lobby::AwaitsAnswers() const
{
    const bool comesFromFight = SceneManager::escapeSceneType() == SceneType::Multi_Duel;
    return SceneBase::AwaitsAnswers() || (comesFromFight && Controller && Controller->AwaitsLobbyInfo());
}

void SceneLobby_Lobby::Terminate()
{
    const Ref<Controller_Lobby> controller = std::exchange(Controller, nullptr);
    if (!controller)
        return;
    controller->Terminate();
    Destroy(controller->object);
    if (CharacterManager::IsInstantiated())
        CharacterManager::Instance()->object->SetActive(false);
}
