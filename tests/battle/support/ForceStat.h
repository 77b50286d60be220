#pragma once
#include "battle/entities/fighter/Character.h"
#include "core/ids/fighters.h"
#include "data/model/fighters/BattleStats.h"

#include <gtest/gtest.h>

// Makes a stat have exactly this value. `flat` is the stat that it is computed from.
inline void ForceStat(Character& fighter, BattleStat stat, BattleStat flat, Fixed64 value)
{
    for (BattleStat each : {stat, flat}) {
        fighter.Stats()->SetAppend(each, 0);
        fighter.Stats()->SetBase(each, each == flat ? value : 0);
    }
    ASSERT_EQ(fighter.Stats()->Item(stat), value) << NameOf(stat);
}
