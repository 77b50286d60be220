#pragma once
#include "core/ids.h"
#include "core/math/Fixed64.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The battle stats of a growth group at one level. They are the columns from `hp` on; nothing reads the bases and their
// growth per level.
struct CharacterGrowthProto {
    int32_t characterGrowthIndex = 0;
    std::string characterGrowthIndexString;
    int32_t growthType = 0;
    int32_t grade = 0;
    int32_t minLv = 0;
    int32_t maxLv = 0;
    float maxAGBase = 0;
    float maxAGPerLv = 0;
    float agUseCounterSkillBase = 0;
    float agUseCounterSkillPerLv = 0;
    float agUseQuickDodgeBase = 0;
    float agUseQuickDodgePerLv = 0;
    float agUseRollBase = 0;
    float agUseRollPerLv = 0;
    int32_t characterCost = 0;
    float maxHPBase = 0;
    float maxHPPerLv = 0;
    float maxFPBase = 0;
    float maxFPPerLv = 0;
    float attackBase = 0;
    float attackPerLv = 0;
    float attackBalanceBase = 0;
    float attackBalancePerLv = 0;
    float attackBalanceMax = 0;
    float attackBalanceMaxPerLv = 0;
    float defenceBase = 0;
    float defencePerLv = 0;
    float penBase = 0;
    float penPerLv = 0;
    float criRateBase = 0;
    float criRatePerLv = 0;
    float criDmgRateBase = 0;
    float criDmgRatePerLv = 0;
    float maxGuardPenBase = 0;
    float maxGuardPenBasePerLv = 0;
    float maxGuardDefBase = 0;
    float maxGuardDefBasePerLv = 0;
    int32_t pgcBase = 0;
    int32_t isAwaken = 0;
    int32_t unused = 0;
    int32_t characterGrowthGroup = 0;
    int32_t level = 0;
    int32_t hp = 0; // hit points
    int32_t atk = 0;
    int32_t def = 0;
    int32_t criRate = 0;    // in 1/10000
    int32_t criDmgRate = 0; // in 1/1000
    int32_t guardDef = 0;
    int32_t guardPen = 0;
    int32_t atkMin = 0; // what chance adds to an attack, at least
    int32_t atkMax = 0; // ... and at most

    int32_t index() const { return characterGrowthIndex; }

    // Returns the base value of a stat, or zero for a stat that growth doesn't set.
    Fixed64 GetBaseStats(BattleStat stat) const;

    Fixed64 CalculateBaseStats(BattleStat stat) const { return GetBaseStats(stat); }

    // Nothing calls these yet.

    int32_t AwakenPhase() const { return isAwaken; }

    float CriRateBase() const { return criRateBase * 0.0001f; }

    float CriRatePerLv() const { return criRatePerLv * 0.0001f; }

    FIELDS(CharacterGrowthProto, (2, characterGrowthIndex), (3, characterGrowthIndexString), (4, growthType),
           (5, grade), (6, minLv), (7, maxLv), (8, maxAGBase), (9, maxAGPerLv), (10, agUseCounterSkillBase),
           (11, agUseCounterSkillPerLv), (12, agUseQuickDodgeBase), (13, agUseQuickDodgePerLv), (14, agUseRollBase),
           (15, agUseRollPerLv), (16, characterCost), (17, maxHPBase), (18, maxHPPerLv), (19, maxFPBase),
           (20, maxFPPerLv), (21, attackBase), (22, attackPerLv), (23, attackBalanceBase), (24, attackBalancePerLv),
           (25, attackBalanceMax), (26, attackBalanceMaxPerLv), (27, defenceBase), (28, defencePerLv), (29, penBase),
           (30, penPerLv), (31, criRateBase), (32, criRatePerLv), (33, criDmgRateBase), (34, criDmgRatePerLv),
           (35, maxGuardPenBase), (36, maxGuardPenBasePerLv), (37, maxGuardDefBase), (38, maxGuardDefBasePerLv),
           (39, pgcBase), (40, isAwaken), (41, unused), (42, characterGrowthGroup), (43, level), (44, hp), (45, atk),
           (46, def), (47, criRate), (48, criDmgRate), (49, guardDef), (50, guardPen), (51, atkMin), (52, atkMax))
};
} // namespace TAV::Table::Protocol
