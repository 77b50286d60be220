// Entering, loading and leaving the duel.
#include "modes/duel/Scene_Multi_Duel.h"

#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneFactory.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/OptionManager.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/managers/CharacterManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/replay/NetCodeModel.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "core/ids/account.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/ids/views.h"
#include "core/text/StringDefine.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/OtherInfo.h"
#include "data/tables/battle/ResourceMapTable.h"
#include "engine/base/Log.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/DuelSceneAction.h"
#include "modes/duel/DuelSceneSocket.h"
#include "modes/tutorial/TutorialController.h"
#include "net/RetryQuestion.h"

static const bool s_registersDuel = SceneFactory::Register<Scene_Multi_Duel>(SceneType::Multi_Duel);

static constexpr std::string_view MapTextureCanvasPath = "Prefabs/Effect/Common/MapTextureCanvas";

static bool IsDuelRole(SyncSimulation::NetCodeType role)
{
    using SyncSimulation::NetCodeType;
    return role != NetCodeType::None && role != NetCodeType::Observer && role != NetCodeType::SinglePlay;
}

template <class Socket, class Action>
static void BindStrategies(Scene_Multi_Duel* scene)
{
    scene->Controller()->socket = std::make_unique<Socket>(scene);
    scene->Controller()->action = std::make_unique<Action>(scene);
}

static std::string SceneOfStage(int32_t stageIndex)
{
    const auto* stage = TableData::ResourceMapTable::Find(stageIndex);
    if (!stage)
        stage = TableData::ResourceMapTable::FindDefaultPractice();
    return stage ? stage->resourceMapScene : std::string();
}

static Routine ReturnFromRefusedDuel()
{
    // The change of scene that led here has to end first.
    co_await Until([] { return !SceneManager::IsEnteringScene(); });
    SceneManager::ChangeCurrentScene(SceneType::Lobby);
}

Scene_Multi_Duel::~Scene_Multi_Duel()
{
    // The controller may outlive the scene, in a routine that is about to end.
    if (controller)
        controller->socket->Release();
}

Multi_DuelModeModel& Scene_Multi_Duel::Model() const
{
    return *controller->model;
}

std::function<void()> Scene_Multi_Duel::WhileRunning(std::function<void()> call) const
{
    return controller->WhileRunning(std::move(call));
}

void Scene_Multi_Duel::Enter(SceneParamPtr args)
{
    m_gameEndAction = nullptr;
    controller = nullptr;
    auto model = std::dynamic_pointer_cast<Multi_DuelModeModel>(args);
    if (!model || !IsDuelRole(model->netCodeType)) {
        Log::Error("a duel needs a model with a role that can be played");
        StartRoutine(ReturnFromRefusedDuel());
        return;
    }

    controller = std::make_shared<Controller_Multi_Duel>();
    controller->model = std::move(model);
    InGameManager::Instance()->m_reConnectCount = 0;
    InGameManager::SetModeType(Model().ModeType);
    if (!InitializeBehaviour()) {
        controller = nullptr;
        StartRoutine(ReturnFromRefusedDuel());
        return;
    }
    SetTCPCallBack();
    LoadingProcess();
}

bool Scene_Multi_Duel::InitializeBehaviour()
{
    Multi_DuelModeModel& model = Model();
    NetCodeManager::Instance()->SetBinding(model.netCodeType);
    NetCodeBase* service = NetCodeManager::GetService();
    service->IsMyPosLeft = model.m_isMyPosLeft();
    service->UpdateOrder = model.UpdateOrder;

    switch (model.netCodeType) {
    case NetCodeType::Replayer:
        BindStrategies<DuelSceneSocket_Replay, DuelSceneAction_Replay>(this);
        if (!model.m_playedData.empty() && !service->model->SetPlayedData(model.m_playedData, model))
            return false;
        service->UpdateOrder = model.UpdateOrder;
        break;
    case NetCodeType::Judge:
        BindStrategies<DuelSceneSocket_Referee, DuelSceneAction_Judge>(this);
        service->model->extraRound = NetCodeModelTemp::extraRound;
        service->model->SetPlayedDataReferee();
        break;
    case NetCodeType::Practice: BindStrategies<DuelSceneSocket_Replay, DuelSceneAction_Replay>(this); break;
    case NetCodeType::Tessivar: BindStrategies<DuelSceneSocket_Replay, DuelSceneAction_Tessivar>(this); break;
    default: BindStrategies<DuelSceneSocket_Player, DuelSceneAction_Player>(this);
    }
    return true;
}

void Scene_Multi_Duel::SetTCPCallBack()
{
    controller->socket->SetTCPCallback();
}

void Scene_Multi_Duel::LoadingProcess()
{
    LoadManager* loader = LoadManager::Instance();
    CharacterManager::Instance()->RemoveUnusedCharacterInTeamDeck(MyInfo::Instance()->GetSelectedTeamDeck().get());
    CharacterManager::Instance()->RemoveAll();
    loader->AddLoadAsset(LoadAssetType::None, "", {.callback = WhileRunning([this] { ReclaimMemory(); })});
    SceneManager::ClearScene();

    QueueFighters();
    QueueBattleAssets();
    UIManager::Instance->ShowLoadingScreen(true, false);
    StartLoading([this] { LoadingEnd(); });
}

void Scene_Multi_Duel::QueueFighters()
{
    Multi_DuelModeModel& model = Model();
    model.currentMyCharacterIndex = model.m_myCharacterSequence[0];
    controller->action->LoadMyTeam();

    const OtherInfo::UserPtr opponent = OtherInfo::Instance()->GetOtherUser();
    if (opponent)
        model.currentOtherCharacterIndex = model.m_otherCharacterSequence[0];
    CharacterManager::Instance()->LoadCharacterOtherInfo(opponent.get(), false, controller->action->Revision());
}

void Scene_Multi_Duel::QueueBattleAssets()
{
    LoadManager* loader = LoadManager::Instance();
    loader->AddLoadAsset(LoadAssetType::Object, StringDefine::ShaderListPath,
                         {.callback = WhileRunning([this] { LoadedShaderList(); })});
    loader->AddLoadAsset(LoadAssetType::Object, StringDefine::Moving_Wall);
    loader->AddLoadAsset(LoadAssetType::Object, Controller_Multi_Duel::MarkerPath);
    loader->AddLoadAssetScene(SceneOfStage(Model().StageIndex));
    loader->AddLoadAsset(LoadAssetType::Object,
                         fmt::format("{}{}", StringDefine::CameraPath, StringDefine::SceneMultiDuelCamera));

    for (eUIType element : {eUIType::V_Controller_canvas, eUIType::V_DuelInterface_canvas, eUIType::V_Result_canvas,
                            eUIType::V_IngameInfoDisplay_canvas, eUIType::P_IntroCover_canvas,
                            eUIType::P_NextRoundCover_canvas, eUIType::P_TeamInterview_canvas})
        loader->AddLoadAsset(element);
    if (Model().netCodeType == NetCodeType::Practice && TutorialController::Processing)
        loader->AddLoadAsset(eUIType::P_Tutorial_canvas);

    loader->AddLoadAsset(LoadAssetType::Object, MapTextureCanvasPath);
    for (std::string_view name :
         {StringDefine::AnimationCameraController, StringDefine::CatchSkillController, StringDefine::VYRPetController,
          StringDefine::VYRCharacterController, StringDefine::VYRCharacterControllerManually})
        loader->AddLoadAsset(LoadAssetType::Controller, name, StringDefine::VYRControllerPath);
    loader->AddLoadAsset(LoadAssetType::Object, StringDefine::SkillCameraFullPath);
    loader->AddLoadAsset(LoadAssetType::Object, StringDefine::Camera_Root);

    InGameManager* battle = InGameManager::Instance();
    battle->LoadInGameEffect();
    battle->LoadMyTeamSkillIcon();
    battle->LoadMyTeamThumbnail_Small();
    battle->LoadSpineAll();
    loader->AddLoadTopMenuAsset();
}

void Scene_Multi_Duel::LoadedShaderList()
{
    InGameManager::Instance()->InitializeShaderList();
}

void Scene_Multi_Duel::LoadingEnd()
{
    PreLoadUI();
    Initialize();
    InitializeUI();

    // A local socket starts the first round, and its music, inside the notification.
    SoundManager::Instance()->StopBGM();
    Model().Advance(DuelEvent::LoadingDone);
    controller->socket->NotifyLoadingComplete();
}

void Scene_Multi_Duel::PreLoadUI()
{
    Instantiate(AssetBundleManager::Instance()->GetAsset(MapTextureCanvasPath));
    if (const auto pad = UIManager::Instance->FindComponent<UIView_Controller>(eUIType::V_Controller_canvas)) {
        pad->Initialize();
        pad->SetActive(false);
        pad->LoadStorageSetting();
    }
}

void Scene_Multi_Duel::Initialize()
{
    CharacterManager::Instance()->object->SetActive(true);
    InGameManager::Instance()->Initialize();
    controller->WallInitialize();
    controller->CreateTeams();
    controller->CameraInitialize();
    controller->GameInitialize();

    OptionManager* options = OptionManager::Instance();
    options->SetGraphicOption(options->GetValue(SettingType::Resolution));

    CharacterManager::Instance()->RemoveCharacterAssetbundle();
    NetCodeManager::GetService()->SceneMultiDuel = this;

    // After a draw both fighters play their intro, and so they do in the first round.
    Model().Result = eGameResult::Draw;
    TCPLatencyModel::Initialize();
}

void Scene_Multi_Duel::InitializeUI()
{
    controller->Initialize_UI();
    controller->UpdateDuelInterface();
    controller->Initialize_BGM();
}

// The loading screen has hidden the stage's cover so far. The cover begins anew, because it speaks of a wait only after
// a while. It keeps its place below a popup that has opened meanwhile, such as that of an error.
void Scene_Multi_Duel::OnTransitionEnd()
{
    const UIManager& ui = *UIManager::Instance;
    if (!ui.IsOpenUI(eUIType::P_IntroCover_canvas))
        return;
    const Ref<UIBase> cover = ui.FindComponent<UIBase>(eUIType::P_IntroCover_canvas);
    cover->SetActive(false);
    cover->SetActive(true);
}

void Scene_Multi_Duel::UpdateScene()
{
    if (!controller || controller->IsTerminated())
        return;
    controller->OnUpdate();
    WatchServer();
}

void Scene_Multi_Duel::LocalLateUpdate()
{
    controller->LocalLateUpdate();
}

void Scene_Multi_Duel::Exit()
{
    SceneBase::Exit();
    NetCodeManager::Instance()->ReleaaseBinding();
}

void Scene_Multi_Duel::Terminate()
{
    StopAllRoutines();
    RetryQuestion::Withdraw(this);
    if (!controller || controller->IsTerminated())
        return;

    // A released socket still tells the server, but no longer answers the scene.
    controller->socket->Release();
    if (!Model().m_gameEndByDisconnected())
        controller->socket->RequestLeaveRoom(false, LeaveReason::DuelIngameTerminate);

    InGameManager* battle = InGameManager::Instance();
    battle->SetGameEnd(true);
    UIManager::Instance->CloseAllUI();
    battle->ClearAll();
    CharacterManager::Instance()->RemoveAll();
    battle->RestoreResoulution();
    controller->Terminate();

    if (Team* team = MyInfo::Instance()->MyTeam) {
        for (Character* fighter : std::vector(team->characterList()))
            if (fighter)
                fighter->Release(false);
        team->RemoveCharacterList();
    }
    TCPLatencyModel::Initialize();
}
