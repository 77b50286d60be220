#include "startup/SceneLogin.h"

#include "app/messages/MessageDispatcher.h"
#include "app/popups/ToolsQuit.h"
#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneFactory.h"
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/settings/OptionManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "assets/DownloadManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/ui/keys/KeyProfiles.h"
#include "battle/ui/keys/KeySettingManager.h"
#include "core/ids/account.h"
#include "core/ids/net.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/presentation/particles/InGameEffectList.h"
#include "core/scene/ToolsProgram.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/messages/SessionMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/TableLoader.h"
#include "data/tables/TablePackRecord.h"
#include "data/tables/system/UiSoundTable.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/seasons/BattleModeScheduleController.h"
#include "economy/wallet/QuilvexController.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/events/EventMasteryAchievementManager.h"
#include "lobby/frame/NewMarkManager.h"
#include "lobby/home/CommunityManager.h"
#include "lobby/profile/AccountTitleManager.h"
#include "lobby/profile/LobbyFighterManager.h"
#include "modes/tutorial/TutorialController.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/web/GameSession.h"
#include "net/web/WebResults.h"
#include "net/web/calls/LogCalls.h"
#include "net/web/calls/PlayerCalls.h"
#include "net/web/calls/SessionCalls.h"
#include "platform/PlayerWithdraw.h"
#include "sdk/notifications/PushNotification.h"
#include "sdk/views/ExternalViews.h"
#include "startup/UIPopup_ServerClose.h"
#include "startup/UIView_Title.h"
#include "startup/VelquorSLogic.h"

static const bool s_registersLogin = SceneFactory::Register<SceneLogin>(SceneType::Login);

template <class... Values>
Then<Values...> SceneLogin::Step(void (SceneLogin::*step)(Values...))
{
    return {SceneManager::Instance(), [owner = weak_from_this(), step](Values... values) {
                const auto scene = std::static_pointer_cast<SceneLogin>(owner.lock());
                if (scene && scene.get() == SceneManager::currentScene())
                    (*scene.*step)(values...);
            }};
}

void SceneLogin::Enter(SceneParamPtr)
{
    m_TitleController = {};
    m_isEntering = false;
    m_awaitsLobbyServer = false;
    LoadingProcess();
}

void SceneLogin::HandleMessage(const Telegram& telegram)
{
    using UI = TelegramMessage::UI;
    SceneBase::HandleMessage(telegram);
    switch (telegram.message.As<UI>()) {
    case UI::UIClick_StartButton:
        GameSession::StartGameSession(Step(&SceneLogin::RecvSessionStart), telegram.dataString);
        break;
    case UI::Request_LoadingTableData:
        DownloadManager::Instance()->CheckTableVersion(
            std::function<void(DownloadManager::TableVersionState)>(Step(&SceneLogin::RecvTableVersion)));
        break;
    case UI::Request_EnterTheGame: EnterTheGame(); break;
    case UI::UIChange_AssetBundleClearing:
        if (m_uiView_Title)
            m_uiView_Title->SetProgressValue(telegram.dataFloat);
        break;
    case UI::LobbyServerLoginSuccess:
    case UI::UIChange_CommunityServerLoginTimeOut: OnLobbyServerAnswered(); break;
    case UI::LobbyServerMaintenance: m_TitleController.EndTCPConnectWait(); break;
    default: break;
    }
}

void SceneLogin::EscapeEvent()
{
    if (!m_uiView_Title || m_uiView_Title->CurrentStep() == UIView_Title::eTitleStep::EnterTheGame)
        return;
    if (UIManager::Instance->CheckActivePopupStack())
        UIManager::Instance->CloseCurrentUI();
    else
        Ombrine::Tools::ShowGameQuit();
}

// --- Loading ---

void SceneLogin::LoadingProcess()
{
    LoadManager* loader = LoadManager::Instance();
    loader->AddLoadAsset(eUIType::P_SystemPopup, StringDefine::ResourcesUIPath);
    loader->AddLoadAsset(LoadAssetType::Object, StringDefine::InGameEffectListFullPath);
    loader->AddLoadAsset(LoadAssetType::Object, StringDefine::FX_UI_Touch_ResourcePath);
    StartLoading([this] { LoadingEnd(); });
}

void SceneLogin::LoadingEnd()
{
    if (VelquorS::PushNotification::IsRegistered())
        return OnPushRegistered();
    VelquorS::PushNotification::RegisterForRemoteNotification(
        [next = Step(&SceneLogin::OnPushRegistered)](const VelquorS::MaybeResult&) { next(); });
}

void SceneLogin::OnPushRegistered()
{
    Initialize();
    InitializeUI();
}

void SceneLogin::Initialize()
{
    AssetBundleManager* assets = AssetBundleManager::Instance();
    const SceneObject* loaded = assets->GetAsset(StringDefine::InGameEffectListFullPath);
    if (!loaded)
        return;
    if (const InGameEffectList* effects = loaded->Get<InGameEffectList>())
        InGameManager::Instance()->InGameEffects = effects->m_effectList;
    assets->DeleteObject(StringDefine::InGameEffectListFullPath);
}

void SceneLogin::InitializeUI()
{
    m_uiView_Title = UIManager::Instance->FindComponent<UIView_Title>(eUIType::V_Title_canvas);
    m_uiView_Title->StartTitleView();
    UIManager::Instance->StartShowingTouchMark();
}

// --- The session and the tables ---

void SceneLogin::RecvSessionStart(const api::SessionStartResponse& reply)
{
    if (reply.ResultCode != 0)
        return OnSessionRefused(reply);
    UserDataExists = reply.Route.has_value();
    if (UserDataExists)
        MyInfo::Instance()->HasCharacter = true;
    VelquorSLogic::SetRewardDelegate();
    PlayerWithdraw::SetPlayerWithdrawData(reply.Withdraw);
    m_uiView_Title->StartTableLoading();
}

// The message comes back behind the support page, or the player would be left on a title that takes no tap.
static void ShowAccountBlocked()
{
    const auto askSupport = [] {
        Ombrine::ExternalViews::VQSCustomerSupportView(Ombrine::ExternalViews::CustomerSupportLocationId::INQUIRY);
        ShowAccountBlocked();
    };
    UIManager::Instance->ShowSystemMsg_CustomButton(
        FormatTag("BuildSystem.NetworkError.BanUserTitle.Name"), FormatTag("BuildSystem.NetworkError.BanUserMsg.Name"),
        FormatTag("Game.Blocked.Support"), FormatTag("Game.Blocked.Restart"), SystemMsgType::Type_Account_Id_Blocked,
        askSupport, SceneManager::RestartGame);
}

void SceneLogin::OnSessionRefused(const api::SessionStartResponse& reply)
{
    constexpr int32_t AccountBlocked = -152;
    constexpr int32_t ServiceClosed = 1600;
    constexpr int32_t AccountWithdrawn = 140104;
    switch (reply.ResultCode) {
    case AccountBlocked: return ShowAccountBlocked();
    case ServiceClosed: return OpenPopup(&UIPopup_ServerClose::Open, GameDefine::serverCheckMessage);
    case AccountWithdrawn: return PlayerWithdraw::OnErrorAccountWithdraw();
    default:
        m_uiView_Title->OfferAnotherSession();
        WebResults::HandleResponse(reply.ResultCode, reply.ResultMessage, SceneManager::RestartGame);
    }
}

void SceneLogin::RecvTableVersion(DownloadManager::TableVersionState state)
{
    if (state != DownloadManager::TableVersionState::Latest)
        return Controller_NetworkError::OnErrorTableDataUpdate();
    LoadManager::Instance()->loadingEndCallBack = Step(&SceneLogin::LoadingEndTable);
    StartRoutine(TableLoader::LoadTableHashes());
}

void SceneLogin::LoadingEndTable()
{
    // Without its tables the player would stand in a lobby in which no fight can start.
    if (TableData::TablePackRecord::NeedsRestart()) {
        UIManager::Instance->ShowIndicator(false, IndicatorCall::WEB);
        return Controller_NetworkError::OnErrorTableDataError();
    }

    // The tables may set the default keys.
    KeySettingManager::Instance()->AddProfile(std::make_shared<KeyProfile_Keyboard>());
    MyInfo::CommunityManager()->LoadedTable();
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::ScheduleChanged);

    for (const auto& sound : TableData::UiSoundTable::Iter())
        LoadManager::Instance()->AddLoadAsset(LoadAssetType::Sound, sound.uiSoundPath, {.downloadOnly = true});
    UIManager::Instance->ShowIndicator(false, IndicatorCall::WEB);
    StartLoading([this] { StartLogin(); });
}

void SceneLogin::StartLogin()
{
    constexpr int32_t SecondPromotionLocation = 4;
    if (PlayerWithdraw::OpenWithdrawInfoPopup())
        return;
    Ombrine::ExternalViews::VQSPromotionView(GameDefine::firstPromotionViewLoc, [](auto&&...) {
        Ombrine::ExternalViews::VQSPromotionView(SecondPromotionLocation);
    });
    m_uiView_Title->OnFinishedProgress();
}

// --- Entering ---

static void InitializeAccountManagers()
{
    NewMarkManager::Instance()->Initialize();
    MyInfo::ItemInventory()->Initialize();
    MyInfo::CharacterCardManager()->Initialize();
    MyInfo::Account()->InitializeFatigueData();
    AchievementManager::Instance()->Initialize();
    AccountTitleManager::Instance()->MakeTextColor();
    LobbyFighterManager::Initialize();
    BattleModeScheduleController::Initialize();
    EventMasteryAchievementManager::Instance()->Initialize();
}

void SceneLogin::EnterTheGame()
{
    // A start by a shortcut enters by itself, and the player may tap as well.
    if (std::exchange(m_isEntering, true))
        return;
    InitializeAccountManagers();
    if (UserDataExists) {
        ReturnWhenRefused(NetworkManager::WEB<PlayerCalls>()->Send_PlayerProfile(Step(&SceneLogin::RecvPlayerProfile)));
        return;
    }
    MyInfo::Instance()->SetSelectedTeamDeckType(TeamDeckType::Duel);
    OptionManager::Instance()->OptionReset(/*containKeySetting=*/true);
    DisplayNext(/*hasCharacter=*/false);
}

// Whichever message the code has, the title takes taps again behind it. The popup of an unknown code just closes.
void SceneLogin::ReturnWhenRefused(const WebCall& call)
{
    call.OnErrorOk([] {}).OnRefused(Step(&SceneLogin::ReturnToTapToStart));
}

void SceneLogin::ReturnToTapToStart(int32_t /*resultCode*/)
{
    m_isEntering = false;
    m_uiView_Title->OpenTabToStartPage(/*errorFallback=*/true);
}

void SceneLogin::RecvPlayerProfile()
{
    // A profile belongs to an account that exists, also when its fighters can't be shown.
    m_hasCharacter = true;
    QuilvexController::Instance()->CheckTransaction();
    m_awaitsLobbyServer = true;
    NetworkManager::ConnectLobbyServer();
    m_TitleController.StartTCPConnectWait();
    OptionManager::Instance()->SyncStorageData();
}

// A login that comes after the time-out finds the player on the way already.
void SceneLogin::OnLobbyServerAnswered()
{
    m_TitleController.EndTCPConnectWait();
    if (std::exchange(m_awaitsLobbyServer, false))
        DisplayNext(m_hasCharacter);
}

void SceneLogin::DisplayNext(bool hasCharacter)
{
    MyInfo::Instance()->HasCharacter = hasCharacter;
    if (hasCharacter)
        return GoToLobby();
    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::CreateAccount);
    ReturnWhenRefused(
        NetworkManager::WEB<SessionCalls>()->Send_SessionCreate("", 0, Step(&SceneLogin::OnAccountCreated)));
}

void SceneLogin::OnAccountCreated()
{
    UserDataExists = true;
    MyInfo::Instance()->SetDefaultAccountIconInfo();
    ReturnWhenRefused(NetworkManager::WEB<PlayerCalls>()->SendProfileInfoUpdate(
        MyInfo::Instance()->GetAccountIconInfo(), Step(&SceneLogin::OnProfileIconStored)));
}

void SceneLogin::OnProfileIconStored()
{
    QuilvexController::Instance()->CheckTransaction();
    GoToLobby();
}

void SceneLogin::GoToLobby()
{
    Ombrine::Tools::IsEnterLobbyScene = true;
    if (TutorialController::IsCompleted() || TutorialController::IsSkipped)
        return SceneManager::GotoLobby();
    TutorialController::Enter();
}
