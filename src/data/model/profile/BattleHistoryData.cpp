#include "data/model/profile/BattleHistoryData.h"

#include "core/ids/account.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"

#include <algorithm>

namespace GameData {
void BattleHistoryTeamInfo::AddCharacterInfo(int32_t index, int32_t level)
{
    Slot& slot = SlotList.emplace_back();
    slot.CharacterIndex = index;
    slot.CharacterLevel = level;
}

const BattleHistoryTeamInfo::Slot* BattleHistoryTeamInfo::GetCharacterInfo(int32_t slotIndex) const
{
    return slotIndex >= 0 && slotIndex < std::ssize(SlotList) ? &SlotList[slotIndex] : nullptr;
}

int32_t BattleHistoryTeamInfo::GetCharacterIndex(int32_t slotIndex) const
{
    const Slot* slot = GetCharacterInfo(slotIndex);
    return slot ? slot->CharacterIndex : 0;
}

// Copies what single battles and team battles have in common.
template <class History>
static void CopyBattleFacts(BattleHistoryData& battle, const History& history)
{
    battle.ModeIndex = history.modeIndex;
    battle.BattleResultType = static_cast<BattleResultType>(history.BattleResult);
    battle.MyPositionLeft = history.Position == 1;
    battle.Season = history.Season;
    battle.RoundData = history.RoundData;
    battle.CreateTime = DateTimeExts::ToDateTime(history.CreateTime);
    battle.ReplayFileName = history.ReplayFileName;
    battle.FmCount = history.fm;
}

static BattleHistoryTeamInfo SideOfTeamBattle(std::string_view nameTag, std::vector<BattleHistoryTeamInfo::Slot> slots)
{
    std::ranges::stable_sort(slots, {}, &BattleHistoryTeamInfo::Slot::PlayInfo);
    return {"", FormatTag(nameTag), AccountTierGrade::None, std::move(slots)};
}

BattleHistoryData::BattleHistoryData(const BattleHistoryWEBData::SingleBattleHistory& history, int32_t index)
    : HistoryType(BattleHistoryType::Single),
      MyTeamInfo{history.AccountID, history.NickName, static_cast<AccountTierGrade>(history.myTier), {}},
      OtherTeamInfo{
          history.TargetAccountID, history.TargetNickName, static_cast<AccountTierGrade>(history.targetTier), {}},
      HistoryIndex(index)
{
    CopyBattleFacts(*this, history);
    MyTeamInfo.AddCharacterInfo(history.CharacterIndex1, history.CharacterLevel1);
    MyTeamInfo.AddCharacterInfo(history.CharacterIndex2, history.CharacterLevel2);
    MyTeamInfo.AddCharacterInfo(history.CharacterIndex3, history.CharacterLevel3);
    OtherTeamInfo.AddCharacterInfo(history.TargetCharacterIndex1, history.TargetCharacterLevel1);
    OtherTeamInfo.AddCharacterInfo(history.TargetCharacterIndex2, history.TargetCharacterLevel2);
    OtherTeamInfo.AddCharacterInfo(history.TargetCharacterIndex3, history.TargetCharacterLevel3);
}

BattleHistoryData::BattleHistoryData(const BattleHistoryWEBData::TeamBattleHistory& history)
    : HistoryType(BattleHistoryType::Team),
      MyTeamInfo(SideOfTeamBattle("System.Corvane.AccountProfile.Record.MyTeam.Name", history.MyTeamInfo)),
      OtherTeamInfo(SideOfTeamBattle("System.Corvane.AccountProfile.Record.OppentTeam.Name", history.TargetTeamInfo))
{
    CopyBattleFacts(*this, history);
}
} // namespace GameData
