#include "data/tables/battle/ComboSettingTable.h"
#include "data/tables/battle/RankTable.h"
#include "data/tables/battle/TierTable.h"
#include "data/tables/events/GameEntryDisplayPopupTable.h"
#include "data/tables/system/ConfigTable.h"
#include "data/tables/system/InvisibleProto.h"
#include "data/tables/system/LobbyMenuTable.h"

#include <gtest/gtest.h>

using namespace TableData;

TEST(RankTable, GivesTheRankAndItsSpanOfExperience)
{
    RankTable::SetRows({{1, 0, 100, 100}, {2, 0, 150, 250}, {3, 0, 200, 450}});
    const auto progress = [](int32_t experience) {
        std::array<int32_t, 3> result{-1, -1, -1};
        RankTable::GetRank(experience, result[0], result[1], result[2]);
        return result;
    };
    EXPECT_EQ(progress(99), (std::array{1, 0, 100}));
    EXPECT_EQ(progress(100), (std::array{2, 100, 150}));
    EXPECT_EQ(progress(450), (std::array{100, 0, 0})) << "the highest rank has no row";
    ConfigTable::SetRows({{.configIndex = 103, .value1 = "3"}});
    EXPECT_EQ(progress(450), (std::array{3, 250, 200}));
}

TEST(TierTable, ARatingReachesATierAtItsMinimum)
{
    TierTable::SetRows({{.tierIndex = 1}, {.tierIndex = 2, .gradeConditionMinRating = 1000}});
    EXPECT_EQ(TierTable::GetTierIndex(-1), 0);
    EXPECT_EQ(TierTable::GetTierIndex(999), 1);
    EXPECT_EQ(TierTable::GetTierIndex(1000), 2);
}

TEST(ComboSettingTable, TheLastReachedGradeOfTheSetApplies)
{
    ComboSettingTable::SetRows({{.comboSettingIndex = 1, .comboCount = 30, .characterEventSetIndex = 5},
                                {.comboSettingIndex = 2, .comboCount = 10}});
    EXPECT_EQ(ComboSettingTable::FindByComboCount(35, 0), ComboSettingTable::Find(2));
    EXPECT_EQ(ComboSettingTable::FindByComboCount(30, 5), ComboSettingTable::Find(1));
    EXPECT_EQ(ComboSettingTable::FindByComboCount(29, 5), nullptr);
}

TEST(GameEntryDisplayPopupTable, OneTimePopupsOpenAtTheFirstSignInOnly)
{
    using Table = GameEntryDisplayPopupTable;
    Table::SetRows({
        {.gameEntryDisplayPopupIndex = 1, .popupSorting = 9, .popupDisplayType = 1},
        {.gameEntryDisplayPopupIndex = 2, .popupDisplay = 1, .popupSorting = 3},
        {.gameEntryDisplayPopupIndex = 3},
    });
    EXPECT_EQ(Table::ListByOrder(true), (std::vector{Table::Find(2), Table::Find(1)}));
    EXPECT_EQ(Table::ListByOrder(false), std::vector{Table::Find(1)});
}

TEST(InvisibleTable, AHiddenMenuBlocksItsShortcut)
{
    LobbyMenuTable::SetRows({
        {.lobbyMenuIndex = 3, .moveTargetList = "300;1"},
        {.lobbyMenuIndex = 4, .moveTargetList = "150;0"},
        {.lobbyMenuIndex = 5, .unused = 1, .moveTargetList = "7000;0"},
    });
    const InvisibleProto hidden{.lobbyMenuIndex = " 3,x, 5,,9 "};
    EXPECT_TRUE(hidden.IsBlockShortcut(ShortCutType{300}));
    EXPECT_FALSE(hidden.IsBlockShortcut(ShortCutType{150}));
    EXPECT_FALSE(hidden.IsBlockShortcut(ShortCutType{7000})) << "the menu is unused";
}
