#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/CharacterGrowthProto.h"

#include <compare>

namespace TableData {
// Lists the stats of the fighters, sorted by growth group and then by level.
struct CharacterGrowthTable : BaseTableList<CharacterGrowthTable, CharacterGrowthProto> {
    struct RangeSearchParam {
        int32_t growthGroup = 0;
        int32_t level = 0;

        auto operator<=>(const RangeSearchParam&) const = default;
    };

    // Returns the row of the group and level, else the row just before where that would stand, which may belong to a
    // lower group. Returns null when there is no row before.
    static const Row* GetCharacterGrowth(int32_t growthGroup, int32_t level);

    bool IsBefore(const Row& a, const Row& b) const override { return KeyOf(a) < KeyOf(b); }

private:
    static RangeSearchParam KeyOf(const Row& row) { return {row.characterGrowthGroup, row.level}; }
};
} // namespace TableData
