// The two ways in which a session ends: the kick and the restart.
#include "app/scenes/SceneManager.h"
#include "app/scenes/SceneRoutineDummy.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "assets/DownloadManager.h"
#include "assets/ResourcesAssetsLoader.h"
#include "core/ids/scenes.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/BaseTable.h"
#include "data/tables/TableReflection.h"
#include "engine/assets/Assets.h"
#include "engine/base/Reset.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "net/NetworkManager.h"
#include "net/RetryQuestion.h"
#include "net/realtime/CNetworkManager.h"
#include "net/web/calls/RenewCalls.h"
#include "sdk/kits/VqsLog.h"
#include "sdk/session/Session.h"

// The objects of the SDKs, which are made once in a process.
static constexpr std::string_view s_dontDestoryList[] = {
    "VQSceneObject", "VQGameObject",      "VQFBGameObject",   "KochavaTracker",
    "MarketingSDK",  "SingularSDKObject", "WindowsWebPlugin", "Dispatcher",
};

// The restart that is under way, if any.
static RoutineHandle s_restart;

// --- The kick ---

void SceneManager::KickUser(bool kickImmediately, bool kickedAllUser)
{
    NetworkManager::TCP_UDP()->DisconnectLobbyServer();
    NetworkManager::SetUserKickReservation(kickedAllUser);
    if (!kickImmediately && IsInGameSceneCurrent())
        return;
    NetworkManager::SetUserKick();
    InternalKickUser(kickedAllUser);
}

void SceneManager::InternalKickUser(bool kickedAllUser)
{
    const Ref<UIManager> ui = UIManager::Instance;
    if (!ui)
        return RestartGame();
    const auto show = [kickedAllUser] {
        UIManager::Instance->CloseAndShowSystemMsg(
            {.title = KickTitle(kickedAllUser), .text = KickMessage(kickedAllUser), .ok = RestartGame, .duration = 3});
    };
    RetryQuestion::Ask({.show = show, .retry = {}, .owner = ui.Get()});
    ui->ShowIndicator(false, IndicatorCall::WEB);
}

std::string SceneManager::KickTitle(bool kickedAllUser)
{
    return FormatTag(kickedAllUser ? "System.Maintenance.Title.Name" : "System.ClientCode.SystemWarning08.Name");
}

std::string SceneManager::KickMessage(bool kickedAllUser)
{
    if (IsInGameSceneCurrent())
        return FormatTag("System.Maintenance.Text2.Name");
    return FormatTag(kickedAllUser ? "System.Maintenance.Text1.Name" : "System.ServerErrorMessage_User.Text.01.Name");
}

// --- The restart ---

void SceneManager::ResetSession()
{
    LocalPrefsManager::RemoveAll(/*keepAssetBundleData=*/true);
    if (VelquorS::Session* session = VelquorS::Session::Instance())
        session->ResetSession();
}

void SceneManager::ResetSessionAndRestartGame()
{
    ResetSession();
    RestartGame();
}

std::vector<Ref<SceneObject>> SceneManager::GetSceneRootObjects()
{
    std::vector<Ref<SceneObject>> roots = World::Roots();
    std::erase_if(roots, [](const Ref<SceneObject>& root) {
        return std::ranges::find(s_dontDestoryList, root->name) != std::end(s_dontDestoryList);
    });
    return roots;
}

void SceneManager::RestartGame()
{
    if (s_restart.IsRunning())
        return;
    RenewCalls::EnableRenew = false;
    std::vector<Ref<SceneObject>> roots = GetSceneRootObjects();

    // The runner is kept, because a load that was asked for earlier would end it half way.
    const Ref<SceneRoutineDummy> runner = SceneRoutineDummy::GetDummy();
    World::KeepAcrossLoads(runner->object);
    s_restart = runner->StartRoutine(DelayedRestartGame(runner, std::move(roots)));
}

Routine SceneManager::DelayedRestartGame(Ref<SceneRoutineDummy> runner, std::vector<Ref<SceneObject>> roots)
{
    // Whatever fails on the way, the first scene must load.
    try {
        PreRestartGame(roots);
    } catch (...) {
        LogException("preparing the restart");
    }
    co_await NextFrame();

    // Objects that were made since, such as a manager that a last hook asked for, belong to the old session too.
    roots = GetSceneRootObjects();
    std::erase_if(roots, [&](const Ref<SceneObject>& root) { return root == runner->object; });
    try {
        PostRestartGame(roots);
    } catch (...) {
        LogException("the restart");
    }
    const std::shared_ptr<Operation> unloading = Resources::UnloadUnused();
    co_await Until(unloading);
    co_await RealSeconds(0.1);

    Clock::SetTimeScale(1);
    Ombrine::VqsLog::_OnGameRestart();
    World::MoveToActiveScene(runner->object);
    if (!World::Load("0.IntroScene"))
        Application::Quit(); // the screen would stay empty
}

void SceneManager::PreRestartGame(const std::vector<Ref<SceneObject>>& roots)
{
    NetworkManager::TCP_UDP()->DisconnectGameServer();
    NetworkManager::TCP_UDP()->DisconnectLobbyServer();
    NetworkManager::WEB<RenewCalls>()->CancelLobbyRenewInterval();
    for (const Ref<SceneObject>& root : roots)
        if (root)
            root->SetActive(false);
}

void SceneManager::PostRestartGame(const std::vector<Ref<SceneObject>>& roots)
{
    // The manager of the bundles goes last, as only it can close them.
    const Ref<AssetBundleManager> bundles = AssetBundleManager::Instance();
    for (const Ref<SceneObject>& root : roots)
        if (!bundles || root != bundles->object)
            DestroyNow(root);
    DownloadManager::PurgeAllBannerCache();
    MyInfo::Destroy();
    AssetBundleManager::PurgeManager();
    ResourcesAssetsLoader::UnloadAll();
    TableData::BaseTable::SuppressAutoLoad = true;
    TableData::TableReflection::PurgeAll();

    // This ends the rest of the session: the news marks, the web session with its renewal times, the shop's counts, the
    // state of the first login, and the listener of the language.
    ResetStatics();
    TableData::BaseTable::FreeRetiredRows();
}
