#include "core/ids/goods.h"
#include "data/tables/items/JewelLevelTable.h"

#include <gtest/gtest.h>

using TableData::JewelLevelTable;

TEST(JewelLevelTable, FindsTheLevelsOfAType)
{
    JewelLevelTable::SetRows({
        {.jewelLevelIndex = 1, .jewelType = JewelType::Red, .level = 1},
        {.jewelLevelIndex = 2, .jewelType = JewelType::Red, .level = 2},
        {.jewelLevelIndex = 3, .jewelType = JewelType::Blue, .level = 1},
    });

    struct Case {
        const char* what;
        JewelType type;
        int32_t level, index, highest;
    };

    const Case cases[] = {
        {"the highest level", JewelType::Red, 2, 2, 2},
        {"another type has the same level", JewelType::Blue, 1, 3, 1},
        {"a level that only another type has", JewelType::Blue, 2, 0, 1},
        {"a type without levels", JewelType::Green, 1, 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const auto* row = JewelLevelTable::GetJewelLevelTable(c.type, c.level);
        EXPECT_EQ(row ? row->index() : 0, c.index);
        EXPECT_EQ(JewelLevelTable::GetJewelMaxLevel(c.type), c.highest);
    }
}
