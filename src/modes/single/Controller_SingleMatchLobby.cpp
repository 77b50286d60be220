#include "modes/single/Controller_SingleMatchLobby.h"

#include "app/messages/MessageDispatcher.h"
#include "app/popups/Notice.h"
#include "app/sound/SoundManager.h"
#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/settings.h"
#include "core/time/Time.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "data/tables/system/BgmTable.h"
#include "data/tables/system/ConfigTable.h"
#include "modes/matching/MatchLobbyScene.h"
#include "modes/single/CanvasView_SingleMatchLobby.h"
#include "modes/single/CanvasView_SingleMatchReady.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/handlers/MatchPacketHandler.h"
#include "net/web/calls/RecordCalls.h"

static int32_t SecondsToPick()
{
    return TableData::ConfigTable::GetInt(TableData::ConfigType::SingleMatchFighterSelectTime, 25);
}

static MatchUserPtr KnownOpponent(const MatchUserList& users)
{
    return !users.empty() && users.front() ? users.front() : std::make_shared<MatchUserData>();
}

Controller_SingleMatchLobby::Controller_SingleMatchLobby(const MatchLobbyParam& param, SceneBase& scene)
    : MatchLobbyController(param), m_scene(scene), ModelSingleMatch(KnownOpponent(param.UserDataList)),
      TCPPackage(std::make_unique<MatchPacketHandler>())
{
    ModelSingleMatch.MakeDuelMatchData();
    TCPPackage->Initialize();
}

Controller_SingleMatchLobby::~Controller_SingleMatchLobby() = default;

void Controller_SingleMatchLobby::SetTCPCallBack(BattleReadyPacketHandler& handler)
{
    using Self = Controller_SingleMatchLobby;
    handler.onMatchCharacterChange = Guarded(&Self::OnMatchCharacterChange);
    handler.onMatchCharacterChangeNotify = Guarded(&Self::OnMatchCharacterChangeNotify);
    handler.onMatchChangeComplete = Guarded(&Self::OnMatchChangeComplete);
    handler.onMatchChangeCompleteNotify = Guarded(&Self::OnMatchChangeCompleteNotify);
    handler.onMatchSelectCompleteNotify = Guarded(&Self::OnMatchSelectCompleteNotify);
    handler.onMatchSequenceCompleteNotify = Guarded(&Self::OnMatchSequenceCompleteNotify);
}

void Controller_SingleMatchLobby::Initialize()
{
    BeginFighterPick(BGMFileType::Lobby_FighterSelect);
}

void Controller_SingleMatchLobby::InitializeUI()
{
    // The reply brings the account's money up to date. The room doesn't wait for it.
    NetworkManager::WEB<RecordCalls>()->Send_SingleMatchRead({});
    OpenPickView();
}

void Controller_SingleMatchLobby::Terminate()
{
    ModelBattle->RoomState = MatchRoomState::Lobby;
    ModelSingleMatch.MatchingClear();
    Opponent().Release();
    TCPPackage->ClearCallback();
    if (ViewLobby)
        ViewLobby->StopSelectTimer();
    MatchLobbyController::Terminate();
}

void Controller_SingleMatchLobby::HandleMessage(const Telegram& telegram)
{
    using Message = TelegramMessage::UI;
    if (Phase() == MatchLobbyPhase::Left)
        return;
    const TelegramArgs& args = telegram.dataArgs;
    switch (telegram.message.As<Message>()) {
    case Message::UIClick_ReleaseTeamCharacter:
        if (const auto card = args.Get<CharacterData::CardPtr>(0); card && IsMe(args.Get<std::string>(1).value_or("")))
            FighterSelect(*card, /*isSelect=*/false);
        return;
    case Message::UIClick_FreeMatchRoomReady:
        return OnClickRoomReady(args.Get<std::string>(0).value_or(""), args.Get<bool>(1).value_or(false));
    case Message::UINotify_MyCharacterSequence:
        if (Advance(MatchLobbyEvent::PickClosed))
            m_scene.StartRoutine(OnSequestSelectStart());
        return;
    default: return MatchLobbyController::HandleMessage(telegram);
    }
}

void Controller_SingleMatchLobby::TimerEnd()
{
    if (Phase() == MatchLobbyPhase::Ordering)
        CheckMyCharacterSequence();
    else if (Phase() == MatchLobbyPhase::Picking)
        SelectRandomFighter();
}

MatchRoomState Controller_SingleMatchLobby::RoomStateIn(MatchLobbyPhase phase) const
{
    return phase >= MatchLobbyPhase::Ordering ? MatchRoomState::SelectSequence : MatchRoomState::SelectFighter;
}

std::string Controller_SingleMatchLobby::NameOfMember(const std::string&) const
{
    return Opponent().Name;
}

// --- The pick ---

void Controller_SingleMatchLobby::OpenPickView()
{
    ViewLobby = OpenView<CanvasView_SingleMatchLobby>();
    if (ViewLobby)
        ViewLobby->SetChecker([visit = weak_from_this(), this](int32_t index) {
            return !visit.expired() && ModelSingleMatch.CheckMyEntryCharacter(index);
        });
    EnterRoom(ViewLobby);
}

void Controller_SingleMatchLobby::AddMembers(const c2s::Response::MatchRoomEnterResponse& room)
{
    for (const c2s::MatchUserInfo& user : room.user_info_list())
        if (!IsMe(user.account_id()))
            ModelSingleMatch.OtherUserData = MakeMember(user);
}

void Controller_SingleMatchLobby::RefreshTeamInfo()
{
    if (ViewLobby)
        ViewLobby->SetTeamInfo(&Me(), &Opponent(), ModelBattle->m_isMyPosLeft());
    UpdateFatigueUI();
}

int32_t Controller_SingleMatchLobby::StartSelectTimer()
{
    if (ViewLobby)
        ViewLobby->StartSelectTimer(SecondsToPick());
    return SecondsToPick();
}

void Controller_SingleMatchLobby::FighterSelect(const CharacterData::CardPtr& card, bool isSelect)
{
    // A server may refuse a pick without a word.
    constexpr double patience = 5; // seconds
    if (Time::realtimeSinceStartup() > m_lastPickTime + patience)
        ModelSingleMatch.ForgetExpectedPicks();

    int32_t slot = 0;
    if (!card || ModelSingleMatch.IsReady || !ModelSingleMatch.UpdateMyEntrySlot(*card, slot))
        return;
    const CharacterData::CardPtr pick = isSelect ? card : nullptr;
    if (!RequestMatchCharacterChange(pick, slot))
        return;
    ModelSingleMatch.ExpectPick(pick, slot);
    m_lastPickTime = Time::realtimeSinceStartup();
}

void Controller_SingleMatchLobby::OnMatchCharacterChange(const c2s::Response::MatchCharacterChangeResponse& response)
{
    if (response.result_type() != c2s::SUCCESS)
        ModelSingleMatch.ForgetExpectedPicks();
}

void Controller_SingleMatchLobby::OnMatchCharacterChangeNotify(const c2s::Response::MatchCharacterChangeNotify& change)
{
    const MatchUserData::Picks& picks = change.character_info_list();
    if (IsMe(change.account_id())) {
        Me().UpdateCharacterIndexs(picks);
        ModelSingleMatch.ForgetConfirmedPicks();
        if (picks.size() == 1)
            PlayVoiceSound(picks[0].index());
        ShowMyPicks();
    } else {
        Opponent().UpdateCharacterIndexs(picks);
    }
    RefreshTeamInfo();
}

void Controller_SingleMatchLobby::OnClickRoomReady(const std::string& accountId, bool isReady)
{
    if (!IsMe(accountId) || ModelSingleMatch.IsReady)
        return;
    if (isReady && !ModelSingleMatch.IsEntrySlotFull())
        Notice("System.FriendlyMatchNew.TimeNotice.AboutReady.01.Name");
    else if (Opponent().AccountID.empty())
        Notice("System.FriendlyMatchNew.TimeNotice.CanNotStart.01.Name");
    else
        NetworkManager::TCP_UDP()->RequestMatchChangeComplete();
}

void Controller_SingleMatchLobby::OnMatchChangeComplete(const c2s::Response::MatchChangeCompleteResponse& response)
{
    if (response.result_type() != c2s::SUCCESS)
        return OnPickRefused(response.result_type());

    // The opponent may still take all the time to pick.
    Advance(MatchLobbyEvent::PickConfirmed, SecondsToPick());
    ModelSingleMatch.SetGameReady(true);
    if (ViewLobby)
        ViewLobby->GameReady(ModelBattle->m_isMyPosLeft(), /*isReady=*/true);
}

// Until the time is up, the player can change the team and confirm it again. A server that has closed the pick already
// goes on with the team that it knows.
void Controller_SingleMatchLobby::OnPickRefused(c2s::eRESULT_TYPE result)
{
    if (Phase() != MatchLobbyPhase::Picking || result == c2s::MATCH_NOT_SELECT_TIME)
        return;
    if (m_isPickTimeUp)
        LeaveFailedMatch();
    else if (result == c2s::MATCH_NOT_SELECT_CHARACTER)
        Notice("System.FriendlyMatchNew.TimeNotice.AboutReady.01.Name");
}

void Controller_SingleMatchLobby::OnMatchChangeCompleteNotify(const c2s::Response::MatchChangeCompleteNotify&)
{
    Opponent().SetGameReady(true);
    if (ViewLobby)
        ViewLobby->GameReady(!ModelBattle->m_isMyPosLeft(), /*isReady=*/true);
}

// A complete team is readied when the time is up. What becomes of an incomplete one is the server's decision.
void Controller_SingleMatchLobby::SelectRandomFighter()
{
    m_isPickTimeUp = true;
    if (ModelSingleMatch.IsEntrySlotFull())
        OnClickRoomReady(Me().AccountID, /*isReady=*/true);
}

// --- The order ---

void Controller_SingleMatchLobby::OnMatchSelectCompleteNotify()
{
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UINotify_MyCharacterSequence);
}

Routine Controller_SingleMatchLobby::OnSequestSelectStart()
{
    if (ViewLobby)
        ViewLobby->StopSelectTimer();
    co_await Seconds(2);
    const int32_t seconds = TableData::ConfigTable::GetInt(TableData::ConfigType::SingleMatchOrderCountTime, 10);
    if (!Advance(MatchLobbyEvent::OrderOpened, seconds))
        co_return;

    SoundManager::Instance()->PlayBGM(TableData::BgmTable::GetBGMFileName(BGMFileType::Lobby_OrderSelect));
    ModelSingleMatch.UpdateCharacterPresetIndex(ModelBattle->m_isMyPosLeft());
    m_matchView = OpenView<CanvasView_SingleMatchReady>();
    if (!m_matchView)
        co_return;
    m_matchView->SetReadyTime(seconds);
    m_matchView->StartTimer();
    RefreshDuelMatchUI();
}

void Controller_SingleMatchLobby::RefreshDuelMatchUI()
{
    UIManager::Instance->EnableTopMenu(false);
    const bool isLeft = ModelBattle->m_isMyPosLeft();
    const auto click = Guarded(&Controller_SingleMatchLobby::OnClickCharacterSequence);
    m_matchView->SetLeftCharacter(isLeft ? Me() : Opponent(), isLeft, click);
    m_matchView->SetRightCharacter(isLeft ? Opponent() : Me(), !isLeft, click);
    m_matchView->SetTurn(isLeft, ModelBattle->m_myCharacterSequence);
    if (Me().IsSelectSequenceEnd && Opponent().IsSelectSequenceEnd)
        EndSelectSeqence();
    else
        m_matchView->ResumeMatchTimer();
}

// The second pick completes the order, because only one fighter is left.
void Controller_SingleMatchLobby::OnClickCharacterSequence(int32_t slot, bool isSelected, bool isMyPos)
{
    if (!isMyPos || Me().IsSelectSequenceEnd || Opponent().IsSelectSequenceEnd)
        return;
    Multi_DuelModeModel::Sequence& order = ModelBattle->m_myCharacterSequence;
    const auto chosen = [&] { return static_cast<int32_t>(order.size() - std::ranges::count(order, 0)); };
    order[slot] = isSelected ? 0 : chosen() + 1;
    if (chosen() > 1) {
        ModelBattle->FillSequenceList();
        SendCharacterSequence();
    }
    RefreshDuelMatchUI();
}

void Controller_SingleMatchLobby::CheckMyCharacterSequence()
{
    if (!ModelBattle->IsInRoom || ModelBattle->IsCharacterSelectComplete())
        return;
    ModelBattle->FillSequenceList();
    EndSelectSeqence();
    SendCharacterSequence();
}

void Controller_SingleMatchLobby::SendCharacterSequence()
{
    if (Me().IsSelectSequenceEnd || Opponent().IsSelectSequenceEnd)
        return;
    NetworkManager::TCP_UDP()->RequestMatchSequenceComplete(*Me().Characters, ModelBattle->m_myCharacterSequence);
    Me().IsSelectSequenceEnd = true;
}

void Controller_SingleMatchLobby::EndSelectSeqence()
{
    if (!m_matchView)
        return;
    const bool isLeft = ModelBattle->m_isMyPosLeft();
    m_matchView->SetTurn(isLeft, ModelBattle->m_myCharacterSequence);
    m_matchView->SetTurn(!isLeft, *Opponent().SequenceList);
    m_matchView->EndTimer();
}

// The order in which the fighters step in by their slots.
static constexpr Multi_DuelModeModel::Sequence OrderBySlots{1, 2, 3};

// Returns the order of the slots when the notice has no whole order for this player. Entries without a slot stand in
// that order, too.
static Multi_DuelModeModel::Sequence OrderOf(const c2s::Response::MatchSequenceCompleteNotify& match,
                                             std::string_view accountId)
{
    Multi_DuelModeModel::Sequence order{};
    int32_t place = 0;
    for (const c2s::MatchSequenceInfo& entry : match.match_sequence_list()) {
        if (entry.account_id() != accountId)
            continue;
        ++place;
        int32_t slot = entry.team_slot_type();
        if (slot == 0)
            slot = place;
        if (slot >= 1 && slot <= Multi_DuelModeModel::m_maxSquence)
            order[slot - 1] = entry.character_order();
    }
    return std::ranges::is_permutation(order, OrderBySlots) ? order : OrderBySlots;
}

// The server may close the phase before a player has sent an order. Both clients read the same notice, so they agree on
// the orders of both.
void Controller_SingleMatchLobby::OnMatchSequenceCompleteNotify(const c2s::Response::MatchSequenceCompleteNotify& match)
{
    StoreMatchData(match);
    const Multi_DuelModeModel::Sequence order = OrderOf(match, Opponent().AccountID);
    Opponent().SequenceList->assign(order.begin(), order.begin() + Multi_DuelModeModel::m_maxSquence);
    Opponent().IsSelectSequenceEnd = true;
    ModelBattle->m_myCharacterSequence = OrderOf(match, Me().AccountID);
    Me().IsSelectSequenceEnd = true;
    EndSelectSeqence();
}

// --- The start of the duel ---

void Controller_SingleMatchLobby::OnUpdate()
{
    if (Phase() != MatchLobbyPhase::Ordering || !Me().IsSelectSequenceEnd || !Opponent().IsSelectSequenceEnd)
        return MatchLobbyController::OnUpdate();
    if (!m_ingameStartTime) {
        m_ingameStartTime = Time::realtimeSinceStartup() + IngameStartDelay;
    } else if (Time::realtimeSinceStartup() > *m_ingameStartTime) {
        m_ingameStartTime.reset();
        OnIngameStart();
    }
}

void Controller_SingleMatchLobby::OnIngameStart()
{
    MatchUserData& opponent = Opponent();
    ModelSingleMatch.MakeTeamDeck(Me().Characters);
    opponent.MakeTeamDeck(opponent.Characters, TeamDeckType::Duel);
    MyInfo::Instance()->SetSelectedTeamDeckType(TeamDeckType::Duel);
    OtherInfo::Instance()->ClearAll();
    OtherInfo::Instance()->AddOtherInfo(opponent.OtherUser);

    Multi_DuelModeModel::Sequence& order = ModelBattle->m_otherCharacterSequence;
    order = {};
    std::copy_n(opponent.SequenceList->begin(), std::min(opponent.SequenceList->size(), order.size()), order.begin());
    ModelBattle->SetOtherData(opponent.AccountID, opponent.Name);
    ModelBattle->SetMatchUseData(Me(), opponent);
    ModelBattle->ApplyAccountData();
    PlayStart();
}
