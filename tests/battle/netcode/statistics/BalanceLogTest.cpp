#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"
#include "core/ids/fighters.h"
#include "tests/battle/support/ScriptedFight.h"

#include <gmock/gmock.h>

namespace {
using BalanceQALog = NetCodeDebugger_BalanceQALog;

TEST(BalanceLog, CountsTheOwnFighterAndForgetsWhatWasRolledBack)
{
    ScriptedFight fight;
    const int64_t own = fight.Local().entityID();
    const int64_t other = fight.Remote().entityID();
    const int32_t combo = fight.Local().battle->GetComboSkill()->RootSkill()->tableIndex();
    for (int32_t frame : {10, 20, 30}) {
        fight.Service().m_currentFrame = frame;
        BalanceQALog::AddDamage(own, combo, 100, frame == 10, frame);
        BalanceQALog::AddDamage(other, combo, 7, false, frame);
        BalanceQALog::AddRollCount(own);
        BalanceQALog::AddOnHitInfo(ActiveSkillType::Finish, frame == 10 ? other : own);
        BalanceQALog::AddRpValue(own, 0.00001f);
        BalanceQALog::UseRpValue(own, -6.25f);
        BalanceQALog::AddCombo(own, frame);
    }
    BalanceQALog::OnRollBackEvent(25);
    EXPECT_THAT(BalanceQALog::GetBattleSlog(true),
                testing::MatchesRegex("[0-9.]+-[0-9]+-200-0-0-0-0-0-100-0-2-0-0-0-1-0-0-30-0.00002-12.5"));
    EXPECT_THAT(BalanceQALog::GetBattleSlog_PrettyText(), testing::HasSubstr("\nFinishCnt: 0 (Hit:1)\n"));
    EXPECT_THAT(BalanceQALog::GetBattleStatusSlog(true),
                testing::MatchesRegex("[0-9]+(-[0-9.]+){7}(-[0-9]+\\.[0-9]{2}){6}"));
}
} // namespace
