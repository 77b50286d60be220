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
    const auto open = Guarded(&Controller_SingleMatchLobby::OpenPickView);
    NetworkManager::WEB<RecordCalls>()->Send_SingleMatchRead({UIManager::Instance, [open](const auto&) { open(); }});
}

void Controller_SingleMatchLobby::Terminate()
{
    ModelBattle->RoomState = MatchRoomState::Lobby;
    ModelSingleMatch.MatchingClear();
    Opponent().Release();
    TCPPackage->ClearCallback();
    if (ViewLobby) {
        ViewLobby->StopSelectTimer();
        ViewLobby->SetChecker(nullptr);
    }
    MatchLobbyController::Terminate();
}

void Controller_SingleMatchLobby::HandleMessage(const Telegram& telegram)
{
    using Message = TelegramMessage::UI;
    if (m_hasLeftRoom)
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
        if (!std::exchange(m_isPickOver, true))
            m_scene.StartRoutine(OnSequestSelectStart());
        return;
    default: return MatchLobbyController::HandleMessage(telegram);
    }
}

void Controller_SingleMatchLobby::TimerEnd()
{
    if (ModelBattle->RoomState == MatchRoomState::SelectSequence)
        CheckMyCharacterSequence();
    else if (ModelBattle->RoomState == MatchRoomState::SelectFighter)
        SelectRandomFighter();
}

std::string Controller_SingleMatchLobby::NameOfMember(const std::string&) const
{
    return Opponent().Name;
}

// --- The pick ---

void Controller_SingleMatchLobby::OpenPickView()
{
    ViewLobby = OpenView<CanvasView_SingleMatchLobby>();
    ViewLobby->SetChecker([this](int32_t index) { return ModelSingleMatch.CheckMyEntryCharacter(index); });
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

void Controller_SingleMatchLobby::StartSelectTimer()
{
    ViewLobby->StartSelectTimer(
        TableData::ConfigTable::GetInt(TableData::ConfigType::SingleMatchFighterSelectTime, 25));
}

void Controller_SingleMatchLobby::FighterSelect(const CharacterData::CardPtr& card, bool isSelect)
{
    int32_t slot = 0;
    if (card && !ModelSingleMatch.IsReady && ModelSingleMatch.UpdateMyEntrySlot(*card, slot))
        RequestMatchCharacterChange(isSelect ? card : nullptr, slot);
}

void Controller_SingleMatchLobby::OnMatchCharacterChangeNotify(const c2s::Response::MatchCharacterChangeNotify& change)
{
    const MatchUserData::Picks& picks = change.character_info_list();
    if (IsMe(change.account_id())) {
        Me().UpdateCharacterIndexs(picks);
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
        return;
    ModelSingleMatch.SetGameReady(true);
    if (ViewLobby)
        ViewLobby->GameReady(ModelBattle->m_isMyPosLeft(), /*isReady=*/true);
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
    if (m_hasLeftRoom)
        co_return;

    SoundManager::Instance()->PlayBGM(TableData::BgmTable::GetBGMFileName(BGMFileType::Lobby_OrderSelect));
    ModelBattle->RoomState = MatchRoomState::SelectSequence;
    ModelSingleMatch.UpdateCharacterPresetIndex(ModelBattle->m_isMyPosLeft());
    m_matchView = OpenView<CanvasView_SingleMatchReady>();
    if (!m_matchView)
        co_return;
    m_matchView->SetReadyTime(TableData::ConfigTable::GetInt(TableData::ConfigType::SingleMatchOrderCountTime, 10));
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

void Controller_SingleMatchLobby::OnMatchSequenceCompleteNotify(const c2s::Response::MatchSequenceCompleteNotify& match)
{
    StoreMatchData(match);
    Opponent().IsSelectSequenceEnd = true;
    Opponent().SequenceList->clear();
    for (const c2s::MatchSequenceInfo& entry : match.match_sequence_list())
        if (entry.account_id() == Opponent().AccountID)
            Opponent().SequenceList->push_back(entry.character_order());
    if (!Me().IsSelectSequenceEnd)
        TakeMyOrderFrom(match);
    EndSelectSeqence();
}

// The server has closed the phase before the player sent an order. Without a whole order in its notice, the fighters
// step in by their slots.
void Controller_SingleMatchLobby::TakeMyOrderFrom(const c2s::Response::MatchSequenceCompleteNotify& match)
{
    constexpr Multi_DuelModeModel::Sequence bySlots{1, 2, 3};
    Multi_DuelModeModel::Sequence order{};
    for (const c2s::MatchSequenceInfo& entry : match.match_sequence_list()) {
        const int32_t slot = entry.team_slot_type();
        if (IsMe(entry.account_id()) && slot >= 1 && slot <= Multi_DuelModeModel::m_maxSquence)
            order[slot - 1] = entry.character_order();
    }
    ModelBattle->m_myCharacterSequence = std::ranges::is_permutation(order, bySlots) ? order : bySlots;
    Me().IsSelectSequenceEnd = true;
}

// --- The start of the duel ---

void Controller_SingleMatchLobby::OnUpdate()
{
    if (m_hasLeftRoom || ModelBattle->RoomState != MatchRoomState::SelectSequence || !Me().IsSelectSequenceEnd ||
        !Opponent().IsSelectSequenceEnd)
        return;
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
