#pragma once
#include "core/ids.h"

#include <string>

class Character;

// Records what the local fighter does in a round of an online duel, for balancing. It has no effect on the fight, and
// records nothing in the other roles. The two texts go to the server with the round's end.
struct NetCodeDebugger_BalanceQALog {
    // These record only when the entity is the local fighter.
    static void AddDamage(int64_t entityID, int32_t skillIndex, int32_t damage, bool isMaxModeProjectile,
                          int32_t frame);
    static void AddGuardCrash(int64_t entityID);
    static void AddRollCount(int64_t entityID);
    static void AddEscapeSkillCount(int64_t entityID);
    static void AddFinishSkillCount(int64_t entityID);
    static void AddUltimateSkillCount(int64_t entityID);
    static void AddRpValue(int64_t entityID, float value);
    static void UseRpValue(int64_t entityID, float value);
    static void UseGpValue(int64_t entityID, float value);
    static void AddCombo(int64_t entityID, int32_t comboCount);

    // These take the entity that was hit, and record only when that is not the local fighter.
    static void AddOnHitInfo(ActiveSkillType type, int64_t entityID);
    static void AddEscapeSkillHitCount(int64_t entityID);
    static void AddFinishSkillHitCount(int64_t entityID);
    static void AddUltimateSkillHitCount(int64_t entityID);

    // What the fighter did in the round, as twenty fields joined by dashes. The flag has no effect.
    static std::string GetBattleSlog(bool isRound);

    // The fighter's mastery, stats and damage ratios, as fourteen fields joined by dashes.
    static std::string GetBattleStatusSlog(bool isRound);

    // Both return a percentage with two decimals, or "0" without such a skill.
    static std::string GetComboRatioText(const Character* fighter);
    static std::string GetSkillRatioText(const Character* fighter, SkillSlotType slot);

    static void RoundStartSlog();

    // Forgets the round.
    static void ResetRoundEnd();

    static void AllResetBalanceQaSlog() { ResetRoundEnd(); }

    // Forgets the records of later frames, which are simulated again. The longest combo stays.
    static void OnRollBackEvent(int32_t rollBackFrame);

    // The fields of GetBattleSlog as labelled lines. Nothing calls this yet.
    static std::string GetBattleSlog_PrettyText();
};
