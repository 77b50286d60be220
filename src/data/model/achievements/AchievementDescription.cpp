#include "data/model/achievements/AchievementDescription.h"

#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "core/text/StringFormatter.h"
#include "data/tables/battle/ModeTable.h"
#include "data/tables/battle/TierTable.h"
#include "data/tables/events/AchievementProto.h"
#include "data/tables/fighters/AccountJewelStatGroupTable.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/fighters/SkillTable.h"
#include "data/tables/items/CurrencyTable.h"
#include "data/tables/items/GoodsTable.h"
#include "data/tables/items/ItemTable.h"

static std::string TierNameOf(int32_t tierIndex)
{
    const TierProto* tier = TableData::TierTable::Find(tierIndex);
    return tier ? tier->TierFullName() : "";
}

static std::string ActionNameOf(int32_t action)
{
    if (action < int32_t(AchievementInGameAction::Skill) || action > int32_t(AchievementInGameAction::MaxModeSkill))
        return {};
    return FormatTag(fmt::format("System.Corvane.Achievement.ReplaceString.ControllName.{:02}.Name", action));
}

static std::string SkillKindNameOf(int32_t kind)
{
    if (kind < int32_t(SkillKindType::Combo) || kind > int32_t(SkillKindType::Charging))
        return {};
    return FormatTag(fmt::format("System.Corvane.Achievement.ReplaceString.SkillKind.{}.Name", kind));
}

// Each type has a text of its own, and the type decides what the row's four values mean.
std::string DescribeAchievement(const AchievementProto& row)
{
    const std::string tag = fmt::format("System.Corvane.Achievement.Type.{}.Name", int32_t(row.achievementType));
    const int32_t value1 = row.achievementValue01;
    const int32_t value2 = row.achievementValue02;
    const int32_t value3 = row.achievementValue03;
    const int32_t value4 = row.achievementValue04;
    const int32_t need = row.needCount;
    const auto fighter = TableData::CharacterTable::GetShortName;

    using enum AchievementType;
    switch (row.achievementType) {
    case AccountLevel:
    case TeamMasteryEnchant:
    case MasteryTotalLevel:
    case InGameConsecutiveWin:
    case InGameConsecutiveLose: return FormatTag(tag, value4);
    case Tier: return FormatTag(tag, TierNameOf(value4));
    case AccountJewelMainEnchant:
    case AccountJewelMainEnchantSuccess:
    case AccountJewelMainEnchantFail:
    case MasteryUnlock:
    case MasteryEnchant:
    case MasteryEnchantSuccess:
    case MasteryEnchantFail:
    case MasteryEnchantConsecutiveSuccess:
    case MasteryEnchantConsecutiveFail:
    case CollectionIFighterCartridge:
    case InGamePlay:
    case InGameWin:
    case InGameLose:
    case InGameObserve:
    case InGamePerpect:
    case InGameDrawCount:
    case PracticeModePlay:
    case PracticeModeComboSkillCount:
    case PracticeModeGuardCrushCount:
    case GachaCartridge:
    case BuyShopGoods:
    case ChangeNickname:
    case UseActivePoint: return FormatTag(tag, need);
    case AccountJewelMainStatEnchant:
    case AccountJewelMainStatEnchantSuccess:
    case AccountJewelMainStatEnchantFail:
        return FormatTag(tag, TableData::AccountJewelStatGroupTable::GetStatName(value1), need);
    case TeamMasteryLevel: return FormatTag(tag, value1, value4);
    case MasteryFighterEnchant:
    case MasteryFighterEnchantSuccess:
    case MasteryFighterEnchantFail:
    case InGamePlayFighter:
    case InGameWinFighter:
    case InGameLoseFighter:
    case InGamePerpectFighter: return FormatTag(tag, fighter(value1), need);
    case CollectionCurrency: return FormatTag(tag, TableData::CurrencyTable::GetName(value1), need);
    case CollectionItem: return FormatTag(tag, TableData::ItemTable::GetName(value1), need);
    case CollectionGoods: return FormatTag(tag, TableData::GoodsTable::GetName(static_cast<GoodsType>(value1)), need);
    case InGamePlayMode:
    case InGameWinMode:
    case InGameLoseMode:
    case InGameObserveMode: return FormatTag(tag, TableData::ModeTable::GetName(value3), need);
    case InGamePlayFighterMode:
    case InGameWinFighterMode:
    case InGameLoseFighterMode: return FormatTag(tag, fighter(value1), TableData::ModeTable::GetName(value3), need);
    case InGamePlayTeam:
    case InGameWinTeam:
    case InGameLoseTeam: return FormatTag(tag, value1, need, 0);
    case InGamePlayTeamMode:
    case InGameWinTeamMode:
    case InGameLoseTeamMode: return FormatTag(tag, value1, TableData::ModeTable::GetName(value3), need);
    case InGameConsecutiveWinFighter:
    case InGameConsecutiveLoseFighter: return FormatTag(tag, fighter(value1), value4);
    case InGameConsecutiveWinMode:
    case InGameConsecutiveLoseMode: return FormatTag(tag, TableData::ModeTable::GetName(value3), value4);
    case InGameConsecutiveWinFighterMode:
    case InGameConsecutiveLoseFighterMode:
        return FormatTag(tag, fighter(value1), TableData::ModeTable::GetName(value3), value4);
    case InGameConsecutiveWinTeam:
    case InGameConsecutiveLoseTeam: return FormatTag(tag, value1, value4, 0);
    case InGameConsecutiveWinTeamMode:
    case InGameConsecutiveLoseTeamMode: return FormatTag(tag, value1, TableData::ModeTable::GetName(value3), value4);
    case InGameWinFighterToFighter:
    case InGamePerpectFighterToFighter:
    case InGameRoundFighterToFighter: return FormatTag(tag, fighter(value1), fighter(value2), need);
    case InGameAction:
    case PracticeModeAction: return FormatTag(tag, ActionNameOf(value3), need);
    case InGameActionFighter:
    case InGameRoundWinNoActionFighter: return FormatTag(tag, fighter(value1), ActionNameOf(value3), need);
    case InGameActionFighterToFighter:
        return FormatTag(tag, fighter(value1), fighter(value2), ActionNameOf(value3), need);
    case InGameComboCount:
    case InGameRoundWinInTime:
    case PracticeModeComboCount: return FormatTag(tag, value4, need);
    case InGameWinOnlyUseSkill:
    case InGameRoundWinOnlyUseSkill: return FormatTag(tag, SkillKindNameOf(value3), need);
    case InGameWinOnlyUseSkillFighter:
    case InGameRoundWinOnlyUseSkillFighter:
    case InGameRoundWinNoUseSkillFighter: return FormatTag(tag, fighter(value1), SkillKindNameOf(value3), need);
    case InGameRoundWinLastSkillFighter:
    case InGameRoundWinOnlyUseSkillIndexFighter:
    case PracticeModeUseSkillFighter:
        return FormatTag(tag, fighter(value1), TableData::SkillTable::GetName(value3), need);
    case InGameRoundWinLastSkillFighterToFighter:
        return FormatTag(tag, fighter(value1), TableData::SkillTable::GetName(value3), need, fighter(value2));
    case InGameRoundWinInTimeFighter:
    case InGamePerpectInTimeFighter:
    case InGameComboCountFighter: return FormatTag(tag, fighter(value1), value4, need);
    case InGamePlayTeamSettingFighter: return FormatTag(tag, fighter(value1), fighter(value2), fighter(value3), need);
    case InGameRoundWinInTimeFighterToFighter: return FormatTag(tag, fighter(value1), fighter(value2), value4, need);
    }
    return {};
}
