// The steps from the moment in which a scene has been chosen until it has been entered.
#include "app/messages/MessageDispatcher.h"
#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneBase.h"
#include "app/scenes/SceneManager.h"
#include "app/scenes/TimedScreens.h"
#include "app/settings/OptionManager.h"
#include "app/sound/AudioSourcePoolGroup.h"
#include "app/ui/PictureHold.h"
#include "app/ui/Then.h"
#include "app/ui/UIManager.h"
#include "app/widgets/UITextureLoader.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/timers/TimerManager.h"
#include "core/ids/netcode.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/ids/tables.h"
#include "core/ids/views.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/time/TimeScaler.h"
#include "data/model/match/IGameRuleData.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "engine/assets/Assets.h"
#include "engine/system/Clock.h"
#include "lobby/achievements/AchievementManager.h"
#include "modes/matching/MatchingController.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"
#include "net/web/calls/RenewCalls.h"

namespace {
// A scene's exception is logged and must not end the transition, or the screen would stay covered for good.
template <class Step>
void RunSceneStep(std::string_view name, Step step)
{
    try {
        step();
    } catch (...) {
        LogException(name);
    }
}

void ForgetPictures()
{
    if (UITextureLoader* loader = UIManager::TextureLoader()) {
        loader->PurgeAllJobs();
        loader->ClearTexturePool();
    }
}

// Frees what the screens beyond the lobby have loaded.
std::shared_ptr<Operation> TidyUpForLobby()
{
    if (UIManager::Instance)
        UIManager::Instance->KillUnusedUI();
    return SceneManager::UnloadUnusedResources();
}

bool IsScreenFilling()
{
    const UITextureLoader* pictures = UIManager::TextureLoader();
    return (pictures && pictures->IsActive()) || SceneManager::currentScene()->AwaitsAnswers();
}

// A screen asks for its pictures and data as it opens. They mostly come within a few frames, in which it would be seen
// half empty. Whatever takes long comes when the screen is in sight. Another scene may be entered meanwhile, and its
// loads count as well. PictureHold keeps the last picture until then, and a little longer if icons are still missing.
// Once it gives up, the cover would flash up.
Routine WaitForContent()
{
    constexpr int32_t FewestFrames = 2;
    const double end = PictureHold::LatestEnd();
    for (int32_t frame = 0; frame < FewestFrames || LoadManager::Instance()->IsLoadingInProgress() ||
                            (IsScreenFilling() && Clock::UnscaledTime() < end);
         ++frame)
        co_await NextFrame();
}

std::vector<const MatchUserData*> MembersOf(const MatchUserList& team)
{
    std::vector<const MatchUserData*> members;
    for (const MatchUserPtr& member : team)
        members.push_back(member.get());
    return members;
}

void SetFighterOrder(MatchUserData& participant, const Multi_DuelModeModel::Sequence& order)
{
    participant.SequenceList = std::make_shared<std::vector<int32_t>>(order.begin(), order.end());
}
} // namespace

void SceneManager::DoEnterScene(const Change& change)
{
    MakeCurrent(change.sceneType);
    const bool transition = NeedSceneTranstion(change.sceneType);
    if (transition && UIManager::Instance) {
        UIManager::Instance->ShowLoadingScreen(true, change.loadingImage);
        if (m_currentScene->IsInGameScene())
            SetInGameLoadingScreenData(change.args.get());
    }
    StartEntering(change.args, transition);
}

void SceneManager::DoEnterPrevScene(const Change& change)
{
    MakeCurrent(change.sceneType);
    if (UIManager::Instance)
        UIManager::Instance->ShowLoadingScreen(true, change.loadingImage);
    StartEntering(change.args, /*transition=*/true);
}

void SceneManager::MakeCurrent(SceneType sceneType)
{
    SetEnableTCPNetworks(false);
    AchievementManager::Instance()->SetShowCompleteNoticeFlag(false);

    // A battle that is entered again keeps the escape scene of its first entry.
    if (m_currentSceneType != m_escapeSceneType && m_currentSceneType != SceneType::Single_DummyInGame) {
        m_escapeSceneType = m_currentSceneType;
        if (m_currentSceneType != SceneType::None)
            m_escapeScene = m_currentScene;
    }
    m_leftScenes.push_back(std::exchange(m_currentScene, GetScene(sceneType)));
    m_currentSceneType = sceneType;
    ++m_changeCount;
    Visit::BeginNext();
}

void SceneManager::StartEntering(SceneParamPtr args, bool transition)
{
    const bool closeUI = std::exchange(CloseUIWhenSceneChanged, false);
    if (transition && !m_enteringScene)
        StartRoutine(ChangeSceneWithTransition(std::move(args), closeUI));
    else
        EnterAtOnce(std::move(args), closeUI);
}

void SceneManager::EnterAtOnce(SceneParamPtr args, bool closeUI)
{
    m_currentScene->OnTransitionStart();
    BeforeEnterScene(closeUI);
    if (m_currentSceneType == SceneType::Lobby)
        TidyUpForLobby();
    RunSceneStep("a scene's Enter", [&] { m_currentScene->Enter(args); });
    AfterEnterScene();
    FinishEntering();
}

Routine SceneManager::ChangeSceneWithTransition(SceneParamPtr args, bool closeUI)
{
    m_enteringScene = true;
    const double loadStartTime = Clock::UnscaledTime();
    const int32_t change = m_changeCount;
    const Ref<UIManager> ui = UIManager::Instance;
    RunSceneStep("a scene's OnTransitionStart", [&] { m_currentScene->OnTransitionStart(); });
    if (ui)
        ui->BeginTransition();
    while (ui && ui->InTransitionTween)
        co_await NextFrame();

    RunSceneStep("leaving a scene", [&] { BeforeEnterScene(closeUI); });
    if (m_currentSceneType == SceneType::Lobby) {
        const std::shared_ptr<Operation> unloading = TidyUpForLobby();
        co_await Until(unloading);
    }

    // What the new scene makes in Enter must not end with the old engine scene.
    while (LoadManager::Instance()->IsReleasingScene())
        co_await NextFrame();

    // A change that came meanwhile has entered its scene already.
    if (change == m_changeCount)
        RunSceneStep("a scene's Enter", [&] { m_currentScene->Enter(args); });
    while (LoadManager::Instance()->IsLoadingInProgress())
        co_await NextFrame();
    co_await WaitForceLoadingTime(loadStartTime, m_currentSceneType, args);
    if (m_currentSceneType != SceneType::Multi_Duel)
        co_await WaitForContent();

    if (ui)
        ui->EndTransition();
    AfterEnterScene();
    while (ui && ui->InTransitionTween)
        co_await NextFrame();
    m_enteringScene = false;
    FinishEntering();
}

Routine SceneManager::WaitForceLoadingTime(double loadStartTime, SceneType sceneType, SceneParamPtr args)
{
    const auto* duel = dynamic_cast<const Multi_DuelModeModel*>(args.get());
    if (sceneType != SceneType::Multi_Duel || !duel)
        co_return;
    const double end = loadStartTime + duel->GetRequireForceLoadingTime();
    while (Clock::UnscaledTime() < end)
        co_await NextFrame();
}

void SceneManager::BeforeEnterScene(bool closeUI)
{
    if (closeUI && UIManager::IsInstantiated())
        UIManager::Instance->CloseCurrentUI();
    CallSceneTransitionCallback(Moment::BeforeEnter);
}

void SceneManager::AfterEnterScene()
{
    CallSceneTransitionCallback(Moment::AfterEnter);
}

void SceneManager::FinishEntering()
{
    const int32_t change = m_changeCount;
    RunSceneStep("a scene's OnTransitionEnd", [&] { m_currentScene->OnTransitionEnd(); });

    // When the scene has led straight on to another, that one's transition switches these on.
    if (change != m_changeCount && m_enteringScene)
        return;

    // A request of the screen before may still be under way.
    if (IsTimeRunning() && UIManager::Instance)
        UIManager::Instance->ShowIndicator(false, IndicatorCall::WEB);
    SetEnableTCPNetworks(true);
    AchievementManager::Instance()->SetShowCompleteNoticeFlag(true);
}

void SceneManager::CallSceneTransitionCallback(Moment moment)
{
    if (moment == Moment::AfterEnter) {
        if (NetworkManager::IsReceivedUserKickReservation)
            InternalKickUser(NetworkManager::IsAllUserKicked);
    } else if (m_currentScene->IsInGameScene()) {
        OnEnterIngame();
    } else if (m_escapeScene && m_escapeScene->IsInGameScene()) {
        OnExitIngame();
    }
}

void SceneManager::OnEnterIngame()
{
    MatchingController::Release();
    if (const Ref<UIManager> ui = UIManager::Instance) {
        ui->UnregisterAsPreloaded(eUIType::V_TopMenu_canvas);
        ui->UnregisterAsPreloaded(eUIType::V_Matching_canvas);
    }
    OptionManager::Instance()->SetFramerate(OptionManager_Framerate::InGame);
    NetworkManager::WEB<RenewCalls>()->CancelLobbyRenewInterval();
    InGameManager::Instance()->object->SetActive(true);
    ReclaimMemory(/*isOutgame=*/false);
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::Scene::OnInGameScene);
}

void SceneManager::OnExitIngame()
{
    OptionManager::Instance()->SetFramerate(OptionManager_Framerate::OutGame);
    InGameManager::Instance()->object->SetActive(false);
    TimeScaler::RemoveAll();
    ReclaimMemory(/*isOutgame=*/true);
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::Scene::OnOutGameScene);
}

void SceneManager::ReclaimMemory(bool isOutgame)
{
    if (UIManager::IsInstantiated()) {
        UIManager::Instance->CloseAllUI();
        UIManager::Instance->KillUnusedUI();
    }
    TimerManager::Instance()->RemoveAll();
    ObjectPoolManager::Instance()->Clear();
    AudioSourcePoolGroup::instance()->Clear();
    LoadManager::Instance()->ReleaseScene();
    if (isOutgame) {
        ForgetPictures();
        AssetBundleManager::UnloadUnusedAssetBundles(/*force=*/true);
    }
    Resources::UnloadUnused();
}

std::shared_ptr<Operation> SceneManager::UnloadUnusedResources()
{
    ForgetPictures();
    return Resources::UnloadUnused();
}

// The loading screen presents both sides of an online duel.
void SceneManager::SetInGameLoadingScreenData(SceneParam* args)
{
    using Role = SyncSimulation_NetCodeType;
    const auto* duel = dynamic_cast<Multi_DuelModeModel*>(args);
    if (!duel || (duel->netCodeType != Role::Player && duel->netCodeType != Role::TeamPlayer))
        return;

    const IGameRuleData* rules = InGameManager::Instance()->RuleData();
    const std::string title = rules ? rules->ModeName() : "";
    const bool isLeft = duel->m_isMyPosLeft();
    UIManager& ui = *UIManager::Instance;
    if (duel->ModeType == ModeType::Multi_TeamMatch) {
        ui.SetInGameLoadingScreenData(title, MembersOf(duel->LeftMatchDataList), MembersOf(duel->RightMatchDataList),
                                      isLeft);
    } else if (duel->ModeType == ModeType::Multi_SingleMatch && duel->LeftMatchData && duel->RightMatchData) {
        SetFighterOrder(*duel->LeftMatchData, isLeft ? duel->m_myCharacterSequence : duel->m_otherCharacterSequence);
        SetFighterOrder(*duel->RightMatchData, isLeft ? duel->m_otherCharacterSequence : duel->m_myCharacterSequence);
        ui.SetInGameLoadingScreenData(title, *duel->LeftMatchData, *duel->RightMatchData, isLeft);
    }
}

void SceneManager::SetEnableTCPNetworks(bool enable)
{
    NetworkManager::TCP_UDP()->HoldMessages(!enable);
}
