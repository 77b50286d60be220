#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"

#include "core/diagnostics/NotBuilt.h"

void NetCodeDebugger_BalanceQALog::AddDamage(int64_t, int32_t, int32_t, bool, int32_t)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::AddDamage");
}

void NetCodeDebugger_BalanceQALog::AddGuardCrash(int64_t)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::AddGuardCrash");
}

void NetCodeDebugger_BalanceQALog::AddRollCount(int64_t)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::AddRollCount");
}

void NetCodeDebugger_BalanceQALog::AddEscapeSkillCount(int64_t)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::AddEscapeSkillCount");
}

void NetCodeDebugger_BalanceQALog::AddFinishSkillCount(int64_t)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::AddFinishSkillCount");
}

void NetCodeDebugger_BalanceQALog::AddUltimateSkillCount(int64_t)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::AddUltimateSkillCount");
}

void NetCodeDebugger_BalanceQALog::AddOnHitInfo(ActiveSkillType, int64_t)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::AddOnHitInfo");
}

void NetCodeDebugger_BalanceQALog::AddRpValue(int64_t, float)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::AddRpValue");
}

void NetCodeDebugger_BalanceQALog::UseRpValue(int64_t, float)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::UseRpValue");
}

void NetCodeDebugger_BalanceQALog::UseGpValue(int64_t, float)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::UseGpValue");
}

void NetCodeDebugger_BalanceQALog::AddCombo(int64_t, int32_t)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::AddCombo");
}

void NetCodeDebugger_BalanceQALog::RoundStartSlog()
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::RoundStartSlog");
}

void NetCodeDebugger_BalanceQALog::AllResetBalanceQaSlog()
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::AllResetBalanceQaSlog");
}

void NetCodeDebugger_BalanceQALog::OnRollBackEvent(int32_t)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::OnRollBackEvent");
}

std::string NetCodeDebugger_BalanceQALog::GetBattleSlog(bool)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::GetBattleSlog", std::string());
}

std::string NetCodeDebugger_BalanceQALog::GetBattleStatusSlog(bool)
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::GetBattleStatusSlog", std::string());
}

void NetCodeDebugger_BalanceQALog::ResetRoundEnd()
{
    return NotBuilt("NetCodeDebugger_BalanceQALog::ResetRoundEnd");
}
