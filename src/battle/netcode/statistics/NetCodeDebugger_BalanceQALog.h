#pragma once
#include "core/ids.h"

// Records what the local fighter does in a round of an online duel, for balancing. It has no effect on the fight.
struct NetCodeDebugger_BalanceQALog {
    static void AddDamage(int64_t entityID, int32_t skillIndex, int32_t damage, bool isMaxModeProjectile,
                          int32_t frame);
    static void AddGuardCrash(int64_t entityID);
    static void AddRollCount(int64_t entityID);
    static void AddEscapeSkillCount(int64_t entityID);
    static void AddFinishSkillCount(int64_t entityID);
    static void AddUltimateSkillCount(int64_t entityID);
    static void AddOnHitInfo(ActiveSkillType type, int64_t entityID);
    static void AddRpValue(int64_t entityID, float value);
    static void UseRpValue(int64_t entityID, float value);
    static void UseGpValue(int64_t entityID, float value);
    static void AddCombo(int64_t entityID, int32_t comboCount);
    // The log of what the fighters did.
    static std::string GetBattleSlog(bool isRound);

    // The log of how the fighters stand.
    static std::string GetBattleStatusSlog(bool isRound);

    // Starts both logs anew for the next round.
    static void ResetRoundEnd();

    static void RoundStartSlog();
    static void AllResetBalanceQaSlog();
    static void OnRollBackEvent(int32_t rollBackFrame);
};
