#include "core/ids/goods.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "data/model/goods/Goods.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/items/ControllerBoxTable.h"
#include "data/tables/items/ControllerGradeTable.h"
#include "data/tables/items/ControllerSocketGradeTable.h"
#include "data/tables/items/CurrencyTable.h"
#include "data/tables/items/GoodsTable.h"
#include "data/tables/items/ItemTable.h"
#include "data/tables/items/JewelLevelTable.h"
#include "data/tables/items/JewelTable.h"
#include "data/tables/items/MysteryBoxTable.h"
#include "data/tables/texts/StringTable.h"
#include "economy/jewels/ControllerJewelManager.h"

#include <gtest/gtest.h>

TEST(GoodsView, EntriesAreLookedUpInTheTableOfTheirType)
{
    using namespace TableData;
    GoodsTable::SetRows({{.goodsIndex = 1, .goodsType = GoodsType::Currency},
                         {.goodsIndex = 6, .goodsType = GoodsType::Item},
                         {.goodsIndex = 9, .goodsType = GoodsType::Emoticon},
                         {.goodsIndex = 11, .goodsType = GoodsType::ControllerBox}});
    CurrencyTable::SetRows({{.currencyIndex = 1, .currencyIconSmall = "coin"}});
    ControllerBoxTable::SetRows({{.controllerBoxIndex = 11, .boxThumbnail = "box"}});
    CharacterTable::SetRows({{.characterIndex = 4, .thumbnailSmall = "face"}});
    ItemTable::SetRows(
        {{.itemIndex = 7, .itemType = ItemType::FighterMasteryPoint, .thumbnail = "point", .characterIndex = 4}});

    struct Case {
        const char* what;
        GoodsType type;
        int32_t index;
        bool isValid;
        const char* picture;
    };

    const Case cases[] = {
        {"index 0 falls back to the key of the type", GoodsType::Currency, 0, true, "coin"},
        {"a controller box", GoodsType::ControllerBox, 11, true, "box"},
        {"a controller box has no fallback", GoodsType::ControllerBox, 0, false, ""},
        {"mastery points show their fighter", GoodsType::Item, 7, true, "face"},
        {"an unknown item", GoodsType::Item, 8, false, ""},
        {"a type without a table", GoodsType::Emoticon, 3, true, ""},
        {"a type without a goods row", GoodsType::LobbyBGM, 3, true, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const GameData::Goods goods(c.type, c.index, 1);
        EXPECT_EQ(goods.IsValid, c.isValid);
        EXPECT_EQ(goods.UseSprite() ? goods.SpriteName : goods.TextureName, c.picture);
    }
}

// Otherwise a list of rewards would call two kinds of box by one name.
TEST(GoodsView, AControllerBoxSaysWhatItHolds)
{
    using namespace TableData;
    StringTable::SetRows(
        {{"rare", "Rare"}, {"rare box", "Rare Box"}, {"Game.Goods.ControllerBox.OfGrade", "{0} Controller Box"}});
    GoodsTable::SetRows({{.goodsIndex = 11, .goodsType = GoodsType::ControllerBox}});
    ControllerBoxTable::SetRows(
        {{.controllerBoxIndex = 3, .boxGrade = ControllerGradeType::Rare, .boxGradeName = "rare box"}});
    ControllerGradeTable::SetRows({{.controllerGrade = ControllerGradeType::Rare, .gradeName = "rare"}});
    EXPECT_EQ(GameData::Goods(GoodsType::ControllerBox, 3, 1).Name, "Rare Box") << "no other box is called so";
    MysteryBoxTable::SetRows({{.mysteryBoxIndex = 1, .boxGradeName = "rare box"}});
    EXPECT_EQ(GameData::Goods(GoodsType::ControllerBox, 3, 1).Name, "Rare Controller Box");
}

TEST(ControllerView, JewelsAddToTheStatOfTheirSocket)
{
    using namespace TableData;
    JewelTable::SetRows({{.jewelIndex = 1, .jewelType = JewelType::Red}});
    JewelLevelTable::SetRows({{.jewelType = JewelType::Red, .level = 1, .addStatValue = 5, .addBaseStatRate = 330}});
    ControllerSocketGradeTable::SetRows({{.socketGrade = 2, .addBonusStatRate = 1000}});
    ControllerJewelManager::Instance()->SetControllerJewelDatas(
        {std::make_shared<GameData::ControllerJewelData>(ControllerJewel{.assetId = 50, .jewelIndex = 1, .level = 1})});

    ControllerItem record{.efficience = 10, .luck = 20, .addLuck = 3};
    record.socket01 = record.socket02 = record.socket03 = 50;
    record.socketType01 = record.socketType02 = 2;
    record.socketGrade01 = 2;
    record.socketType03 = 9;
    record.socket04 = 51;
    record.socketType04 = 1;
    const GameData::ControllerItemData controller(record);

    // The two luck sockets give 1.1 * 5 + 0.66 and 5 + 0.66, each rounded to one place.
    EXPECT_FLOAT_EQ(controller.GetTotalStat(ControllerItemStatType::Luck), 23 + 6.2f + 5.7f);
    EXPECT_EQ(controller.GetTotalStat(ControllerItemStatType::Efficiency), 10) << "the jewel is unknown";
    EXPECT_EQ(controller.GetSocketDatas()[2].GetAddJewelStat(), 0) << "the socket names no stat";
}
