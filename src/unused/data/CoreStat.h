#pragma once
#include "core/ids.h"

#include <string>
#include <string_view>

namespace TableData {
// What a core adds to a fighter: one stat, up to five buffs and a skill.
struct CoreStat {
    // "Stat." and the name of a BattleStat.
    std::string characterStatString;

    float fCharacterStatValue = 0;
    int32_t buffIndex1 = 0;
    int32_t buffLevel1 = 0;
    int32_t buffIndex2 = 0;
    int32_t buffLevel2 = 0;
    int32_t buffIndex3 = 0;
    int32_t buffLevel3 = 0;
    int32_t buffIndex4 = 0;
    int32_t buffLevel4 = 0;
    int32_t buffIndex5 = 0;
    int32_t buffLevel5 = 0;
    int32_t skillIndex = 0;
    int32_t skillLevel = 0;

    // The buffs count from 0. Any number outside 0 to 4 stands for the first.
    int32_t GetBuffIndex(int32_t index) const;
    int32_t GetBuffLevel(int32_t index) const;

    // Letter case counts. An unknown name gives None.
    static BattleStat GetStatType(std::string_view statName);

    BattleStat GetStatType() const { return GetStatType(characterStatString); }
};

// An amount of a material that evolves a fighter.
struct EvoMaterial {
    int32_t m_materialIndex = 0;
    int32_t m_materialCount = 0;
};

// An amount of an item that unlocks a core.
struct UnlockCoreInfo {
    int32_t nItemIndex = 0;
    int32_t nItemCount = 0;
};
} // namespace TableData
