#include "lobby/profile/BattleHistoryReplayController.h"

#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/Then.h"
#include "app/ui/UIManager.h"
#include "assets/DownloadManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/netcode/commands/ByteStream.h"
#include "battle/netcode/replay/ReplayBody.h"
#include "core/ids/account.h"
#include "core/ids/netcode.h"
#include "core/ids/scenes.h"
#include "core/ids/tables.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/account/OtherUser.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/model/match/BaseRule.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "data/model/profile/BattleHistoryData.h"
#include "data/tables/battle/ModeTable.h"
#include "data/tables/fighters/BattleRevisionTable.h"
#include "data/tables/fighters/CharacterTable.h"
#include "engine/scene/Component.h"
#include "engine/services/Http.h"
#include "net/NetworkManager.h"

namespace history_replay {
using GameData::BattleHistoryData;
using GameData::BattleHistoryTeamInfo;

constexpr const char* FailedTag = "System.Corvane.BattleLog.Replay.Desc.Common.Name";
constexpr const char* ExpiredTag = "System.Corvane.BattleLog.Replay.Desc.ExpiredReplay.Name";
constexpr size_t HeaderSize = 12;

// Returns the name as a part of an address, or nothing unless it is a plain file name.
std::optional<std::string> EncodeFileName(std::string_view name)
{
    if (name.empty() || name.find("..") != name.npos)
        return {};
    std::string encoded;
    for (const unsigned char letter : name) {
        if (letter == '/' || letter == '\\' || std::iscntrl(letter))
            return {};
        const bool isSafe = std::isalnum(letter) || letter == '.' || letter == '-' || letter == '_';
        encoded += isSafe ? std::string(1, letter) : fmt::format("%{:02X}", letter);
    }
    return encoded;
}

// Returns null for a name that can't be part of an address.
std::shared_ptr<HttpCall> StartDownload(const BattleHistoryData& data)
{
    const std::optional<std::string> name = EncodeFileName(data.ReplayFileName);
    if (!name)
        return nullptr;
    return Http::Send({.url = fmt::format("{}{}{}/{}", DownloadManager::m_replayFileURL, data.CreateTime.Year(),
                                          data.CreateTime.Month(), *name),
                       .timeout = 30,
                       .limit = 16 << 20});
}

bool HasRounds(std::string_view file)
{
    try {
        return !ReplayBody::Read(file).rounds.empty();
    } catch (const MalformedBytes&) {
        return false;
    }
}

MatchUserPtr MakeMatchUserData(const std::string& accountId, const std::string& nickname, AccountTierGrade tierGrade)
{
    const auto data = std::make_shared<MatchUserData>();
    data->SetUserInfo(accountId, nickname, tierGrade);
    data->SetMatchInfo();
    return data;
}

MatchUserList MembersOf(const BattleHistoryTeamInfo& team)
{
    MatchUserList members;
    for (const BattleHistoryTeamInfo::Slot& slot : team.SlotList)
        members.push_back(MakeMatchUserData(slot.AccountId, slot.NickName, static_cast<AccountTierGrade>(slot.Tier)));
    return members;
}

// Returns null when a slot has a fighter that this client doesn't know, or when all are empty.
OtherInfo::UserPtr InsertUserData(const BattleHistoryTeamInfo& team, int32_t revision, bool isSingle)
{
    const auto user = std::make_shared<GameData::OtherUser>();
    user->AccountID = team.AccountID;
    user->Nickname = team.TeamName;
    std::vector<int32_t> fighters;
    std::vector<std::string> owners;
    for (const BattleHistoryTeamInfo::Slot& slot : team.SlotList) {
        if (slot.CharacterIndex < 1) // an empty slot
            continue;
        if (!TableData::CharacterTable::Find(slot.CharacterIndex))
            return nullptr;
        fighters.push_back(slot.CharacterIndex);
        owners.push_back(isSingle ? team.AccountID : slot.AccountId);
        user->AddCharacterCard(fighters.back(), owners.back(), /*autoGuard=*/false, revision);
    }
    if (fighters.empty())
        return nullptr;
    user->AddTeamDeck({TeamDeckType::Duel, fighters, owners});
    return user;
}

// Returns the match's result for the left side, on which the local fighter of a replay stands.
eGameResult LeftResultOf(const BattleHistoryData& data)
{
    if (data.BattleResultType == BattleResultType::Draw)
        return eGameResult::Draw;
    const bool hasOwnerWon = data.BattleResultType == BattleResultType::Win;
    return hasOwnerWon == data.MyPositionLeft ? eGameResult::Win : eGameResult::Lose;
}

// The left record is the history's owner on either side. The HUD finds a record by its account.
std::shared_ptr<Multi_DuelModeModel> MakeModel(const BattleHistoryData& data, bool isSingle)
{
    const auto model =
        std::make_shared<Multi_DuelModeModel>(isSingle ? ModeType::Multi_SingleMatch : ModeType::Multi_TeamMatch);
    model->ReplayResult = data.BattleResultType == BattleResultType::Win ? eGameResult::Win : eGameResult::Lose;
    model->Ending.Decide(LeftResultOf(data));
    model->MyTeamType = data.MyPositionLeft ? TAV::C2S::Protocol::TEAM_LEFT : TAV::C2S::Protocol::TEAM_RIGHT;
    model->m_myCharacterSequence = {1, 2, 3};
    model->m_otherCharacterSequence = {1, 2, 3};
    model->netCodeType = SyncSimulation_NetCodeType::Replayer;

    const BattleHistoryTeamInfo& mine = data.MyTeamInfo;
    const BattleHistoryTeamInfo& other = data.OtherTeamInfo;
    if (isSingle) {
        model->LeftMatchData = MakeMatchUserData(mine.AccountID, mine.TeamName, mine.TierGrade);
        model->RightMatchData = MakeMatchUserData(other.AccountID, other.TeamName, other.TierGrade);
    } else {
        model->SetMatchUseData(MembersOf(mine), MembersOf(other));
    }
    return model;
}

// Stores nothing unless all of the duel could be built.
bool Enter(const BattleHistoryData& data, const std::string& file, int32_t revision)
{
    const bool isSingle = data.HistoryType == BattleHistoryType::Single;
    const BattleHistoryTeamInfo& leftTeam = data.MyPositionLeft ? data.MyTeamInfo : data.OtherTeamInfo;
    const BattleHistoryTeamInfo& rightTeam = data.MyPositionLeft ? data.OtherTeamInfo : data.MyTeamInfo;
    const ModeProto* mode = TableData::ModeTable::Find(data.ModeIndex);
    const OtherInfo::UserPtr left = InsertUserData(leftTeam, revision, isSingle);
    const OtherInfo::UserPtr right = InsertUserData(rightTeam, revision, isSingle);
    if (!mode || !left || !right || rightTeam.SlotList.size() < leftTeam.SlotList.size() || !HasRounds(file))
        return false;

    const auto model = MakeModel(data, isSingle);
    model->m_replayRevisionIndex = revision;
    model->m_playedData.assign(file.begin(), file.end());
    model->SetOtherData(right->AccountID, right->Nickname);

    OtherInfo::Instance()->leftSideUser = left;
    OtherInfo::Instance()->ClearAll();
    OtherInfo::Instance()->AddOtherInfo(right);
    if (isSingle)
        InGameManager::Instance()->SetRuleData(std::make_shared<SingleMatchRule>(mode));
    else
        InGameManager::Instance()->SetRuleData(std::make_shared<TeamMatchRule>(mode));
    SceneManager::ChangeCurrentScene(SceneType::Multi_Duel, /*loadingImage=*/true, LoadingTipType::Mode_FriendlyMatch,
                                     model);
    return true;
}

void Play(const BattleHistoryData& data, const std::string& file)
{
    constexpr float NoticeSeconds = 3;
    if (file.size() < HeaderSize)
        return Notice(FailedTag, NoticeSeconds);

    MyInfo::Instance()->SetSelectedTeamDeckType(TeamDeckType::Duel);
    ByteReader header(file);
    if (!TableData::BattleRevisionTable::CheckPlayableVersion(header.ReadInt32()))
        return Notice(ExpiredTag, NoticeSeconds);
    if (!Enter(data, file, header.ReadInt32()))
        Notice(FailedTag, NoticeSeconds);
}

// Going back gives the replay up.
Routine PlayWhenLoaded(BattleHistoryData data, std::shared_ptr<HttpCall> download, Visit visit)
{
    const Ref<UIManager> ui = UIManager::Instance;
    while (!download->IsDone() && !visit.IsOver()) {
        // The reply to a web call may have hidden the indicator.
        if (ui)
            ui->ShowIndicator(true, IndicatorCall::HttpRequest);
        co_await NextFrame();
    }
    if (ui)
        ui->ShowIndicator(false, IndicatorCall::HttpRequest);
    if (visit.IsOver())
        download->Abort();
    else
        Play(data, download->failure == HttpCall::Failure::None ? download->body : "");
}
} // namespace history_replay

void BattleHistoryReplayController::OnEnterBattleHistoryReplay(const GameData::BattleHistoryData& data)
{
    if (const auto download = history_replay::StartDownload(data))
        NetworkManager::WEB<Component>()->StartRoutine(history_replay::PlayWhenLoaded(data, download, Visit()));
    else
        history_replay::Play(data, "");
}
