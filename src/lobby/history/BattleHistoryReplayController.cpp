#include "lobby/history/BattleHistoryReplayController.h"

#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "assets/DownloadManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/netcode/replay/ReplayBody.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/account/OtherUser.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/model/match/BaseRule.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "data/tables/battle/ModeTable.h"
#include "data/tables/fighters/BattleRevisionTable.h"
#include "data/tables/fighters/CharacterTable.h"
#include "engine/services/Http.h"
#include "lobby/frame/SceneLobby_Screen.h"
#include "lobby/frame/ScreenController.h"
#include "battle/netcode/commands/ByteStream.h"

#include <fmt/format.h>

namespace history_replay {
using GameData::BattleHistoryData;
using GameData::BattleHistoryTeamInfo;

constexpr double TimeOut = 30; // seconds
constexpr size_t LargestFile = 16 << 20;
constexpr size_t HeaderSize = 12;
constexpr float NoticeSeconds = 3;

void ShowFailure()
{
    Notice("System.Corvane.BattleLog.Replay.Desc.Common.Name", NoticeSeconds);
}

int32_t HeaderWord(std::string_view file, size_t position)
{
    uint32_t word = 0;
    for (size_t byte = 0; byte < 4; ++byte)
        word |= uint32_t{static_cast<uint8_t>(file[position * 4 + byte])} << (8 * byte);
    return static_cast<int32_t>(word);
}

bool HasWholeBody(std::string_view file)
{
    try {
        return !ReplayBody::Read(file).rounds.empty();
    } catch (const MalformedBytes&) {
        return false;
    }
}

bool CanFight(const BattleHistoryTeamInfo& side)
{
    const auto isKnown = [](const auto& slot) { return TableData::CharacterTable::Find(slot.CharacterIndex) != nullptr; };
    return side.SlotList.size() == Multi_DuelModeModel::m_maxSquence && std::ranges::all_of(side.SlotList, isKnown);
}

MatchUserPtr MakeMatchUserData(const std::string& accountId, const std::string& nickname, AccountTierGrade tierGrade)
{
    const auto user = std::make_shared<MatchUserData>();
    user->SetUserInfo(accountId, nickname, tierGrade);
    user->SetMatchInfo();
    return user;
}

MatchUserList MembersOf(const BattleHistoryTeamInfo& side)
{
    MatchUserList members;
    for (const BattleHistoryTeamInfo::Slot& slot : side.SlotList)
        members.push_back(MakeMatchUserData(slot.AccountId, slot.NickName, static_cast<AccountTierGrade>(slot.Tier)));
    return members;
}

// Gives the user the side's name, its fighters and their deck.
void InsertUserData(GameData::OtherUser& user, const BattleHistoryTeamInfo& side, int32_t revision, bool isSingle)
{
    user.AccountID = side.AccountID;
    user.Nickname = side.TeamName;
    DBData::TeamDeck deck{.m_deckType = TeamDeckType::Duel, .m_characterCardIndexs = {}, .m_characterOwnerID = {}};
    for (const BattleHistoryTeamInfo::Slot& slot : side.SlotList) {
        const std::string& owner = isSingle ? side.AccountID : slot.AccountId;
        user.AddCharacterCard(slot.CharacterIndex, owner, /*autoGuard=*/false, revision);
        deck.m_characterCardIndexs.push_back(slot.CharacterIndex);
        deck.m_characterOwnerID.push_back(owner);
    }
    user.AddTeamDeck(deck);
}

// The left participants are those of the history's owner, wherever they stood.
std::shared_ptr<Multi_DuelModeModel> MakeModel(const BattleHistoryData& battle, std::string_view file)
{
    const bool isSingle = battle.HistoryType == BattleHistoryType::Single;
    auto model =
        std::make_shared<Multi_DuelModeModel>(isSingle ? ModeType::Multi_SingleMatch : ModeType::Multi_TeamMatch);
    model->m_replayRevisionIndex = HeaderWord(file, 1);
    model->ReplayResult = battle.BattleResultType == BattleResultType::Win ? eGameResult::Win : eGameResult::Lose;
    model->MyTeamType = battle.MyPositionLeft ? TAV::C2S::Protocol::TEAM_LEFT : TAV::C2S::Protocol::TEAM_RIGHT;
    model->m_playedData.assign(file.begin(), file.end());
    model->m_myCharacterSequence = {1, 2, 3};
    model->m_otherCharacterSequence = {1, 2, 3};
    model->netCodeType = SyncSimulation_NetCodeType::Replayer;

    const BattleHistoryTeamInfo& mine = battle.MyTeamInfo;
    const BattleHistoryTeamInfo& other = battle.OtherTeamInfo;
    if (isSingle) {
        model->LeftMatchData = MakeMatchUserData(mine.AccountID, mine.TeamName, mine.TierGrade);
        model->RightMatchData = MakeMatchUserData(other.AccountID, other.TeamName, other.TierGrade);
    } else {
        model->SetMatchUseData(MembersOf(mine), MembersOf(other));
    }
    return model;
}

void EnterDuel(const BattleHistoryData& battle, const ModeProto* mode, std::string_view file)
{
    const bool isSingle = battle.HistoryType == BattleHistoryType::Single;
    const auto model = MakeModel(battle, file);
    const auto left = std::make_shared<GameData::OtherUser>();
    const auto right = std::make_shared<GameData::OtherUser>();
    InsertUserData(battle.MyPositionLeft ? *left : *right, battle.MyTeamInfo, model->m_replayRevisionIndex, isSingle);
    InsertUserData(battle.MyPositionLeft ? *right : *left, battle.OtherTeamInfo, model->m_replayRevisionIndex, isSingle);
    model->SetOtherData(right->AccountID, right->Nickname);

    MyInfo::Instance()->SetSelectedTeamDeckType(TeamDeckType::Duel);
    OtherInfo::Instance()->leftSideUser = left;
    OtherInfo::Instance()->ClearAll();
    OtherInfo::Instance()->AddOtherInfo(right);
    if (isSingle)
        InGameManager::Instance()->SetRuleData(std::make_shared<SingleMatchRule>(mode));
    else
        InGameManager::Instance()->SetRuleData(std::make_shared<TeamMatchRule>(mode));
    SceneManager::ChangeCurrentScene(SceneType::Multi_Duel, true, LoadingTipType::Mode_FriendlyMatch, model);
}

void Play(const BattleHistoryData& battle, std::string_view file)
{
    if (file.size() < HeaderSize)
        return ShowFailure();
    if (!TableData::BattleRevisionTable::CheckPlayableVersion(HeaderWord(file, 0)))
        return Notice("System.Corvane.BattleLog.Replay.Desc.ExpiredReplay.Name", NoticeSeconds);
    const ModeProto* mode = TableData::ModeTable::Find(battle.ModeIndex);
    if (!mode || !CanFight(battle.MyTeamInfo) || !CanFight(battle.OtherTeamInfo) || !HasWholeBody(file))
        return ShowFailure();
    EnterDuel(battle, mode, file);
}
} // namespace history_replay

std::optional<std::string> BattleHistoryReplayController::PathOf(const GameData::BattleHistoryData& data)
{
    const std::string& name = data.ReplayFileName;
    if (name.empty() || name == "." || name.find("..") != name.npos)
        return std::nullopt;
    std::string path = fmt::format("{}{}/", data.CreateTime.Year(), data.CreateTime.Month());
    for (const unsigned char letter : name) {
        if (letter == '/' || letter == '\\' || std::iscntrl(letter))
            return std::nullopt;
        if (letter < 0x80 && (std::isalnum(letter) || letter == '.' || letter == '-' || letter == '_'))
            path += static_cast<char>(letter);
        else
            path += fmt::format("%{:02X}", letter);
    }
    return path;
}

void BattleHistoryReplayController::OnEnterBattleHistoryReplay(const GameData::BattleHistoryData& data)
{
    ScreenController* screen = SceneLobby_Screen::CurrentController();
    const std::optional<std::string> path = PathOf(data);
    if (!screen || !path)
        return history_replay::ShowFailure();
    auto* self = screen->object->Find<BattleHistoryReplayController>();
    if (!self)
        self = screen->object->Add<BattleHistoryReplayController>();
    if (self->m_download)
        return;
    self->m_battle = data;
    self->m_download = Http::Send({.url = DownloadManager::m_replayFileURL + *path,
                                   .timeout = history_replay::TimeOut,
                                   .limit = history_replay::LargestFile});
    UIManager::Instance->ShowIndicator(true, IndicatorCall::RA1);
}

void BattleHistoryReplayController::OnFrame()
{
    if (!m_download || !m_download->IsDone())
        return;
    const std::shared_ptr<HttpCall> done = m_download;
    EndDownload();
    if (done->failure != HttpCall::Failure::None)
        return history_replay::ShowFailure();
    history_replay::Play(*m_battle, done->body);
}

void BattleHistoryReplayController::EndDownload()
{
    if (!m_download)
        return;
    std::exchange(m_download, nullptr)->Abort();
    if (UIManager::Instance)
        UIManager::Instance->ShowIndicator(false, IndicatorCall::RA1);
}
