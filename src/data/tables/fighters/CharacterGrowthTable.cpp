#include "data/tables/fighters/CharacterGrowthTable.h"

namespace TableData {
const CharacterGrowthProto* CharacterGrowthTable::GetCharacterGrowth(int32_t growthGroup, int32_t level)
{
    const std::span<const Row> rows = Iter();
    const RangeSearchParam key{growthGroup, level};
    const auto row = std::ranges::lower_bound(rows, key, {}, KeyOf);
    if (row != rows.end() && KeyOf(*row) == key)
        return &*row;
    return row == rows.begin() ? nullptr : &row[-1];
}
} // namespace TableData
