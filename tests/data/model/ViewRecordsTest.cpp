#include "StagedWorld.h"
#include "core/io/BinaryUtil.h"
#include "data/model/cosmetics/LobbyCosmetics.h"
#include "data/model/goods/Item.h"
#include "data/model/profile/BattleHistoryData.h"
#include "data/model/rewards/LimitItemContainer.h"
#include "data/model/rewards/ShortCutData.h"
#include "data/tables/account/LobbyFighterBGProto.h"
#include "data/tables/account/LobbyFighterProto.h"
#include "data/tables/items/ItemTimeLimitTable.h"
#include "unused/data/InGameCollectData.h"

namespace {
using ViewRecords = StagedWorld;

TEST_F(ViewRecords, AShortCutSurvivesAnyText)
{
    struct Case {
        const char* text;
        int32_t type, subIndex, listSize, second;
    };

    const Case cases[] = {
        {"", 0, -1, 0, -1},        {"abc", 0, -1, 0, -1},        {"300", 300, -1, 0, -1},   {"121;5", 121, 5, 0, 5},
        {"121;x", 121, -1, 0, -1}, {"152;4,y,7", 152, 7, 3, -1}, {"152;4,", 152, 0, 2, -1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        const GameData::ShortCutData target(c.text);
        EXPECT_EQ(static_cast<int32_t>(target.Type()), c.type);
        EXPECT_EQ(target.SubIndex(), c.subIndex);
        EXPECT_EQ(target.SubIndexSize(), c.listSize);
        EXPECT_EQ(target.GetSubIndex(1), c.second);
    }
}

TEST_F(ViewRecords, ATeamBattleListsItsPlayersInTheOrderOfPlay)
{
    BattleHistoryWEBData::TeamBattleHistory history;
    for (int32_t order : {3, 1, 2}) {
        history.TargetTeamInfo.emplace_back().PlayInfo = order;
        history.TargetTeamInfo.back().CharacterIndex = order * 10;
    }
    const GameData::BattleHistoryData battle(history);
    EXPECT_EQ(battle.OtherTeamInfo.GetCharacterIndex(0), 10);
    EXPECT_EQ(battle.OtherTeamInfo.GetCharacterIndex(2), 30);
    EXPECT_EQ(battle.OtherTeamInfo.GetCharacterIndex(-1), 0);
    EXPECT_FALSE(battle.MyTeamInfo.GetCharacterInfo(0));
}

TEST_F(ViewRecords, TheBattleSummaryIsBase64OfJsonInFieldOrder)
{
    InGameCollectData summary{"äbc", 1};
    summary.SetBattlePoint(1500);
    EXPECT_EQ(Ombrine::BinaryUtil::FromBase64(summary.ToString()),
              R"({"pid":"äbc","playMode":1,"myBattlePoint":1500,"playTime":0,"fighters":[]})");
}

TEST_F(ViewRecords, AFighterIsOfferedItsOwnBackgroundsAndNone)
{
    LobbyFighterProto fighterRow;
    fighterRow.usableBGGroup = 3;
    const LobbyFighterData fighter(&fighterRow, 0);
    LobbyFighterBGProto row;
    for (int32_t group : {3, 4}) {
        row.lobbyFighterBGGroup = group;
        EXPECT_EQ(LobbyFighterBGData(&row, 0).IsOfferedFor(fighter), group == 3);
    }
    const LobbyFighterBGData none(nullptr, 0);
    EXPECT_TRUE(none.IsOfferedFor(fighter));
    EXPECT_EQ(none.Name(), "System.Corvane.LobbyFighter.Button.NoUse.Name");
}

TEST_F(ViewRecords, OnlyHeldTimeLimitedItemsExpire)
{
    TableData::ItemTimeLimitTable::SetRows({{1, 1, 0, m_now}, {2, 2, 0, m_now}, {3, 3, 0, m_now}, {4, 4, 0, 0}});
    ItemProto rows[4];
    ItemLimitContents::LimitItemContainer items;
    for (int32_t i = 0; i < 4; ++i) {
        rows[i].itemIndex = i + 1;
        rows[i].timeLimitType = 1;
        items.push_back(std::make_shared<GameData::Item>(&rows[i]));
        items.back()->SetCount(1);
    }
    items[0]->SetCount(0);
    rows[1].timeLimitType = 0;
    EXPECT_EQ(items.GetTimeLimitRemoveItemAll(), std::vector{3});
}
} // namespace
