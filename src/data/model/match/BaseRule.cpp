#include "data/model/match/BaseRule.h"

#include "core/ids/tables.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "data/tables/battle/ModeProto.h"
#include "data/tables/system/ConfigTable.h"

static int32_t RoundSecondsSetting(TableData_ConfigType key)
{
    return TableData::ConfigTable::GetInt(key, 60);
}

// The product falls a little short of the exact fraction, by the same amount on every client.
static Fixed64 PercentSetting(TableData_ConfigType key)
{
    return Fixed64(0.01) * Fixed64(TableData::ConfigTable::GetInt(key));
}

static bool IsRuleSwitchOn(TableData_ConfigType key)
{
    return TableData::ConfigTable::GetInt(key) == 1;
}

BaseRule::BaseRule(const ModeProto* modeTable)
{
    if (!modeTable)
        return;
    m_modeName = modeTable->ModeName();
    m_isChangeFighterAtNextRound = modeTable->IsChangeFighterAtNextRound();
}

int32_t BaseRule::PlayTime() const
{
    return RoundSecondsSetting(TableData_ConfigType::MultiDuelModePlayTime);
}

bool BaseRule::UseSkillMaxMode() const
{
    return TableData::GameInfoModeTable::GetBool(GameInfoModeType::UseSkillMaxMode, true);
}

float BaseRule::NextRoundRagePointRatio() const
{
    return TableData::GameInfoModeTable::GetFloat(GameInfoModeType::NextRoundRagePointRatio);
}

Fixed64 BaseRule::NextRoundChargeHpRatio() const
{
    return TableData::GameInfoModeTable::GetFloat(GameInfoModeType::NextRoundChargeHpRatio);
}

int32_t SingleMatchRule::PlayTime() const
{
    return RoundSecondsSetting(TableData_ConfigType::SingleMatchRoundPlayTime);
}

Fixed64 SingleMatchRule::ExtraRoundHpRatio() const
{
    return PercentSetting(TableData_ConfigType::SingleMatchExtraRoundHpRatio);
}

int32_t TeamMatchRule::PlayTime() const
{
    return RoundSecondsSetting(TableData_ConfigType::TeamMatchRoundPlayTime);
}

Fixed64 TeamMatchRule::ExtraRoundHpRatio() const
{
    return PercentSetting(TableData_ConfigType::TeamMatchExtraRoundHpRatio);
}

bool TeamMatchRule::IsNextRoundGuardPointReset() const
{
    return IsRuleSwitchOn(TableData_ConfigType::TeamMatchNextRoundGuardPointReset);
}

bool TeamMatchRule::IsNextRoundSkillCoolTimeReset() const
{
    return IsRuleSwitchOn(TableData_ConfigType::TeamMatchNextRoundSkillCoolTimeReset);
}

bool TeamMatchRule::IsNextRoundRollCoolTimeReset() const
{
    return IsRuleSwitchOn(TableData_ConfigType::TeamMatchNextRoundRollCoolTimeReset);
}
