#include "lobby/home/Controller_Lobby.h"

#include "app/popups/Notice.h"
#include "app/services/GameDefine.h"
#include "app/sound/SoundManager.h"
#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "battle/combat/managers/CameraManager.h"
#include "core/ids/goods.h"
#include "core/ids/lobby.h"
#include "core/ids/net.h"
#include "core/ids/tables.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/LobbyMessages.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "data/tables/battle/TierTable.h"
#include "data/tables/items/ControllerBoxTable.h"
#include "data/tables/shop/ShopGoodsTable.h"
#include "data/tables/shop/ShopTable.h"
#include "data/tables/system/InvisibleTable.h"
#include "data/tables/system/LobbyMenuTable.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/RecommendControllerItemRepairController.h"
#include "economy/fighters/FighterMasteryManager.h"
#include "economy/seasons/BattleModeScheduleController.h"
#include "economy/seasons/SeasonManager.h"
#include "economy/shop/ShopManager.h"
#include "lobby/events/EventPageController.h"
#include "lobby/events/EventPageManager.h"
#include "lobby/home/LobbyPopupManager.h"
#include "lobby/home/UIView_Lobby_2.h"
#include "lobby/profile/LobbyFighterManager.h"
#include "modes/matching/MatchingController.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"
#include "net/web/calls/LogCalls.h"
#include "net/web/calls/PlayerCalls.h"
#include "platform/DeviceInfo.h"
#include "platform/LocalPushManager.h"
#include "platform/RegionSelectorManager.h"

// --- Entering ---

void Controller_Lobby::Enter(const SceneParam* argument)
{
    if (const auto* param = dynamic_cast<const LobbyParam*>(argument)) {
        m_cause = param->Cause;
        m_noticeTag = param->NoticeTag;
    }
    ModelBattle = std::make_shared<Multi_DuelModeModel>(ModeType::None);
    InitTCP();
}

void Controller_Lobby::Initialize()
{
    LobbyPopupManager::Instance()->SetCallback({this, [this] { StartLobby(); }});
    RefreshNewMark();
}

void Controller_Lobby::RefreshNewMark()
{
    FighterMasteryManager::RefreshNewMark();
}

static void FollowTimersWithNotifications()
{
    LocalPushManager& pushes = *LocalPushManager::Instance();
    pushes.RegistApRecoveryPush();
    pushes.RegistEnergyPush();
    pushes.RegistControllerLevelUpPush();
    pushes.RegistControllerMintingCooltimePush();
    pushes.RegistMysteryBoxOpenPush();
    pushes.RegistTeamMatchOpenPush();
}

void Controller_Lobby::InitializeView()
{
    UIManager& ui = *UIManager::Instance;
    ui.InitializeTopMenu();
    ui.EnableTopMenu(true);
    ui.EnableTopmenuBackButton(false);
    ui.EnableTopHideBtn(true);

    m_Lobby = OpenView<UIView_Lobby_2>();
    if (!m_Lobby)
        throw std::runtime_error("The lobby's view could not be loaded");
    m_Lobby->ShowSeasonInfo(false);
    m_Lobby->SetSpine();
    m_Lobby->SetOnClickHideCallback({this, [this] { OnClickHide(); }});
    m_Lobby->SetOnClickChangeOffsetCallback({this, [this] { OnClickChangeOffset(); }});
    m_Lobby->SetOnClickEventPage({this, [this] { OnClickEventPage(); }});
    m_Lobby->SetOnClickModeSelect({this, [this] { OnClickModeSelect(); }});
    m_Lobby->SetAchievement();
    m_Lobby->ShowLineNotice();
    AddMenus();
    ShowWhatIsKnown();
    CurrencyManager::Instance()->RegistEnergyListener({this, &Controller_Lobby::ShowControllerState});
    MatchingController::Init();

    // An earlier visit may have ended while the menus were hidden, and the search bar stood elsewhere.
    MatchingController::ChangePivotTop();

    FollowTimersWithNotifications();
    StartRoutine(RenewEachDay());
    ShowCause();
    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::OnLobby);
}

// An earlier visit's season, events and offer stay on the screen until the server's answers replace them.
void Controller_Lobby::ShowWhatIsKnown()
{
    SetSeasonInfo();
    SetEventPage();

    // Without a season this is the first visit, and nothing is known about the offer.
    const ShopProto* shop = TableData::ShopTable::FindPopupStore();
    if (shop && SeasonManager::Season())
        OnPopupStoreQtyList(shop->shopIndex);
}

void Controller_Lobby::ShowControllerState(CurrencyManager::ActionPoint energy)
{
    m_Lobby->EnableController(ControllerItemManager::Instance()->GetEquipControllerItemData() != nullptr,
                              energy.m_value == 0);
}

void Controller_Lobby::AddMenus()
{
    for (const LobbyMenuProto* menu : TableData::LobbyMenuTable::AllMenu())
        if (!menu->Ununsed() && !TableData::InvisibleTable::IsInvisibleLobbyMenu(menu->index()))
            m_Lobby->AddMenu(menu->Name(), menu->lobbyMenuIcon, menu->moveTargetList, menu->location == 1);
    m_Lobby->SetEventButtonLocation();
}

void Controller_Lobby::ShowCause() const
{
    if (m_cause == LobbyParam::EnterCause::BattleExit)
        RecommendControllerItemRepairController::ShowRepairPopup(true);
    else if (m_cause == LobbyParam::EnterCause::ReMatching)
        Notice("System.Corvane.Matching.TimeNotice.MadeUp.Refuse.02.Name", 3);
    else if (!m_noticeTag.empty())
        Notice(m_noticeTag, 4);
}

void Controller_Lobby::CameraInitialize()
{
    if (CameraManager::IsInstantiated())
        CameraManager::Instance()->object->SetActive(false);
}

// The first visit always starts the music. Later ones keep the track if it is playing.
void Controller_Lobby::PlayBGM()
{
    const std::string music = LobbyFighterManager::LobbyBGM();
    if (music.empty())
        return SoundManager::Instance()->StopBGM();
    SoundManager::Instance()->PlayBGM(music, /*loop=*/true, /*force=*/!SoundManager::ReadyForPlayBGM, /*saveBGM=*/true);
}

void Controller_Lobby::Terminate()
{
    RegionSelectorManager::Instance()->StopLatencyCheck();
}

// --- The lobby's state on the server ---

static bool IsGoodMomentForReview(const api::CorvaneSeasonInfo& record, int32_t winningStreak)
{
    const TierProto* tier = TableData::TierTable::Find(record.tier);
    return record.playCount >= 10 && winningStreak >= 3 && tier && tier->gradeTier > 1;
}

void Controller_Lobby::RequestLobbyInfo()
{
    m_lobbyInfo = NetworkManager::WEB<PlayerCalls>()->Send_PlayerLobby(
        {this, [this](const api::LobbyResponse& reply) { RecvLobbyInfo(reply); }});

    // Without a season every match is closed, so the player waits for the first answer.
    if (SeasonManager::Season())
        m_lobbyInfo.InBackground();
}

void Controller_Lobby::RecvLobbyInfo(const api::LobbyResponse& reply)
{
    SetSeasonInfo();

    // Sent at once, so that a match that is found between the replies costs neither list.
    SendAttendanceList();
    SendBattlePassList();
    if (reply.seasonInfo && IsGoodMomentForReview(*reply.seasonInfo, reply.consecutivelyWinValue))
        StartRoutine(AskForReview());
}

Routine Controller_Lobby::AskForReview()
{
    while (!LobbyPopupManager::IsPlayerFree())
        co_await NextFrame();
    DeviceInfo::ShowReviewController();
}

void Controller_Lobby::SetSeasonInfo()
{
    const Season* season = SeasonManager::Season();
    const SeasonInfo* record = SeasonManager::SeasonInfo();
    if (!season || !record)
        return;
    m_Lobby->SetSeasonInfo(*season);
    m_Lobby->SetBattleStatus(*record);
    m_Lobby->SetSeasonBlock(season->IsBlock);
    m_Lobby->SetSeasonTier(record->Tier);

    // A server may have no seasons.
    m_Lobby->ShowSeasonInfo(season->SeasonNo > 0);
}

void Controller_Lobby::SendAttendanceList()
{
    NetworkManager::WEB<AccountCalls>()->SendAttendanceList({}).InBackground();
}

void Controller_Lobby::SendBattlePassList()
{
    const auto received = [this](const auto&) {
        StartLobby();
        LobbyPopupManager::Instance()->SetLobbyPopup();
    };
    NetworkManager::WEB<AccountCalls>()->SendPassList({this, received}).InBackground();
}

// Up to a minute after midnight, so that the clients don't all ask at once.
Routine Controller_Lobby::RenewEachDay()
{
    const auto today = [] { return DateTimeExts::ServerTimeNow().DayOfYear(); };
    for (;;) {
        const int32_t day = today();
        while (day == today())
            co_await Seconds(60);
        RequestPopupStoreQtyList();
        RequestLobbyInfo();
    }
}

void Controller_Lobby::StartLobby()
{
    SetEventPage();
    SetPassEndTime();
}

void Controller_Lobby::SetEventPage()
{
    m_Lobby->ShowEventPage(EventPageManager::Instance()->IsOpenEventPage());
}

void Controller_Lobby::SetPassEndTime()
{
    m_Lobby->SetPassEndTime();
}

// --- The popup store ---

void Controller_Lobby::RequestPopupStoreQtyList()
{
    ShopManager::Instance()
        ->RequestPopupStoreQtyList({this, [this](int32_t shop) { OnPopupStoreQtyList(shop); }})
        .InBackground();
}

void Controller_Lobby::OnPopupStoreQtyList(int32_t shopIndex)
{
    const ShopProto* shop = shopIndex != 0 ? TableData::ShopTable::Find(shopIndex) : nullptr;
    const auto offers = TableData::ShopGoodsTable::ShopGoods(shopIndex);
    m_Lobby->EnablePopupStoreInfo(shop && !offers.empty());
    if (!shop || offers.empty())
        return;

    const ShopGoodsProto& goods = *offers.front();
    const bool isBox = goods.goodsType01 == GoodsType::ControllerBox;
    const auto* box = isBox ? TableData::ControllerBoxTable::Find(goods.goodsId01) : nullptr;
    const int64_t closeTime = ShopManager::PopupStoreCloseTime(*shop, goods);
    m_Lobby->SetPopupStoreInfo(FormatTag("System.Corvane.Shop.LobbyNoti.Name", goods.Name()),
                               closeTime != 0 ? ShopManager::ShopRemainTime(closeTime) : "",
                               box ? box->boxThumbnail : "");
    m_Lobby->EnablePopupStoreRemainTime(closeTime != 0);

    const int32_t limit = GameDefine::PopupStoreMaxCount;
    const int32_t left = std::max(limit - ShopManager::Instance()->BuyCount(shopIndex, goods.index()), 0);
    m_Lobby->SetPopupStoreRemain(FormatTag("System.Corvane.Shop.Remain.Count.Value.Name", left, limit));
    m_Lobby->EnablePopupStoreSoldOut(left == 0);
    m_Lobby->SetOnClickOpenPopupStore({this, [this] { OnClickOpenPopupStore(); }});
}

void Controller_Lobby::OnClickOpenPopupStore()
{
    const auto open = [this](int32_t shopIndex) {
        OnPopupStoreQtyList(shopIndex);
        ShopManager::Instance()->OpenPopupStore({this, [this] { OnClickPopupStoreClose(); }});
    };
    ShopManager::Instance()->RequestPopupStoreQtyList({this, open});
}

// --- Buttons ---

void Controller_Lobby::OnClickHide()
{
    m_hide = !m_hide;
    if (m_hide) {
        m_Lobby->PlayLobbyZoomInSound();
        MatchingController::ChangePivotBottom();
        return;
    }
    m_Lobby->StopLobbyZoomInSound();
    m_changeOffset = false;
    MatchingController::ChangePivotTop();
}

void Controller_Lobby::OnClickChangeOffset()
{
    m_changeOffset = !m_changeOffset;
    if (m_changeOffset)
        MatchingController::ChangePivotRight();
    else
        MatchingController::ChangePivotBottom();
}

// Without a season every match is closed. The lobby's request for it may have been refused.
void Controller_Lobby::OnClickModeSelect()
{
    if (SeasonManager::Season())
        return BattleModeScheduleController::OpenPopup();
    const auto received = [this](const api::LobbyResponse& reply) {
        RecvLobbyInfo(reply);
        BattleModeScheduleController::OpenPopup();
    };
    NetworkManager::WEB<PlayerCalls>()->Send_PlayerLobby({this, received});
}

void Controller_Lobby::OnClickEventPage()
{
    EventPageController::Open({this, [this] { StartLobby(); }}, EventPageType::None, 0);
}
