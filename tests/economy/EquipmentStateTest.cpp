#include "core/ids/fighters.h"
#include "core/ids/goods.h"
#include "data/messages/AccountMessages.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "data/tables/fighters/AccountJewelStatGroupTable.h"
#include "data/tables/fighters/AccountJewelStatTable.h"
#include "data/tables/items/JewelTable.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/jewels/AccountJewelManager.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "tests/ServerClock.h"

#include <gtest/gtest.h>

namespace {
ControllerItemManager::Item MakeController(const ControllerItem& record)
{
    return std::make_shared<GameData::ControllerItemData>(record);
}

void ConfigureWear(const std::string& exponent)
{
    TableData::ConfigTable::SetRows({
        {.configIndex = 1014011, .value1 = "5"},
        {.configIndex = 1014012, .value1 = exponent},
        {.configIndex = 1014013, .value1 = "1"},
        {.configIndex = 1014014, .value1 = "2"},
        {.configIndex = 1014015, .value1 = "1"},
    });
}
} // namespace

TEST(Controllers, ABattleNeedsTheDurabilityThatResilienceGives)
{
    struct Case {
        const char* what;
        const char* exponent;
        int32_t resilience, cost;
    };

    const Case cases[] = {
        {"the formula", "0.5", 100, 21},
        {"the minimum", "0.5", 1, 5},
        {"an infinite power", "-1", 0, 5},
    };
    ControllerItemManager* manager = ControllerItemManager::Instance();
    EXPECT_TRUE(manager->CheckEquipItemDurability());
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        ConfigureWear(c.exponent);
        manager->SetEquipControllerItemData(MakeController({.resilience = c.resilience, .durability = c.cost}));
        EXPECT_TRUE(manager->CheckEquipItemDurability());
        manager->UpdateEquipControllerItemDurability(c.cost - 1);
        EXPECT_FALSE(manager->CheckEquipItemDurability());
    }
}

TEST(Controllers, ARepairReachesTheEquippedItem)
{
    ControllerItemManager* manager = ControllerItemManager::Instance();
    manager->SetControllerItemDatas({MakeController({.assetId = 1, .status = 1}), MakeController({.assetId = 2})},
                                    false);
    manager->UpdateEquipControllerItemData();
    manager->UpdateControllerItemData(MakeController({.assetId = 1, .status = 1, .durability = 100}), false);
    EXPECT_EQ(manager->ControllerItemDatas().size(), 2u);
    EXPECT_EQ(manager->GetEquipControllerItemData()->Durability, 100);
}

TEST(Controllers, TheWearOfABattleOutlastsAChangeOfAnotherController)
{
    ControllerItemManager* manager = ControllerItemManager::Instance();
    manager->SetControllerItemDatas({MakeController({.assetId = 1, .durability = 100}), MakeController({.assetId = 2})},
                                    false);
    manager->SetEquipControllerItemData(MakeController({.assetId = 1, .durability = 90}));
    manager->UpdateEquipControllerItemDurability(3);
    manager->UpdateControllerItemData(MakeController({.assetId = 2}), false);
    EXPECT_EQ(manager->GetEquipControllerItemData()->Durability, 3);
    EXPECT_EQ(manager->GetControllerItemData(1)->Durability, 3);

    manager->SetEquipControllerItemData(nullptr);
    EXPECT_EQ(manager->GetEquipControllerItemData(), nullptr);
}

TEST(Controllers, ALevelUpIsWatchedUntilItsTimeHasPassed)
{
    ServerClock clock;
    const auto runSeconds = [](int32_t seconds) {
        for (int32_t frame = 0; frame < seconds * 60; ++frame)
            Application::Step();
    };
    ControllerItemManager* manager = ControllerItemManager::Instance();
    const auto leveling = MakeController({.assetId = 2, .levelUpTime = clock.now + ServerClock::Minute});
    manager->SetControllerItemDatas({MakeController({.assetId = 1}), leveling}, true);
    runSeconds(2);
    EXPECT_TRUE(manager->IsLevelingItem());
    EXPECT_TRUE(manager->IsLevelingOtherControllerItem(1));
    EXPECT_FALSE(manager->IsLevelingOtherControllerItem(2));

    clock.now += ServerClock::Minute;
    runSeconds(2);
    EXPECT_FALSE(manager->IsLevelingItem());
    EXPECT_EQ(manager->LevelUpControllerItemData(), leveling);

    manager->UpdateControllerItemData(MakeController({.assetId = 2}), true);
    EXPECT_EQ(manager->LevelUpControllerItemData(), nullptr);
}

TEST(Jewels, OnlyLooseUnsealedOnesOfTheTypeFitASocket)
{
    TableData::JewelTable::SetRows({{1, 0, JewelType::Red}, {2, 0, JewelType::Blue}});
    const auto make = [](const ControllerJewel& record) {
        return std::make_shared<GameData::ControllerJewelData>(record);
    };
    const auto fitting = make({.assetId = 1, .jewelIndex = 1});
    const auto sealed = make({.assetId = 2, .jewelIndex = 1, .SealFlag = 1});
    const auto blue = make({.assetId = 3, .jewelIndex = 2});
    const auto socketed = make({.assetId = 4, .jewelIndex = 1, .controllerAssetId = 9});
    ControllerJewelManager* jewels = ControllerJewelManager::Instance();
    jewels->SetControllerJewelDatas({fitting, sealed, blue, socketed});
    EXPECT_EQ(jewels->GetNoneEquipControllerJewelDatas(JewelType::Red), JewelList{fitting});

    jewels->RemoveControllerJewelDatas({make({.assetId = 1})});
    EXPECT_EQ(jewels->GetCloneControllerJewelDatas(), (JewelList{sealed, blue}));
}

TEST(AccountJewel, AMasterySlotGetsTheRateOfItsOwnSubJewel)
{
    TableData::AccountJewelStatGroupTable::SetRows(
        {{.statType = AccountJewelStatType::HP, .accountJewelStatGroup = 7}});
    TableData::AccountJewelStatTable::SetRows({{.accountJewelStatGroupIndex = 7, .statLevel = 3, .statValue = 500}});
    AccountJewelManager* jewel = AccountJewelManager::Instance();
    jewel->SetAccountJewelInfo(AccountJewelInfo{.limitStat = 5, .stat1 = 1, .stat2 = 2, .stat3 = 3});
    EXPECT_NEAR(float(jewel->GetStatValue(FighterMasteryStatSlotType::Hp)), 0.05f, 1e-5f);
    EXPECT_EQ(float(jewel->GetStatValue(FighterMasteryStatSlotType::Damage_Combo)), 0);

    jewel->SetAccountJewelInfo(std::nullopt);
    EXPECT_FALSE(jewel->IsOpenAccountJewel);
    EXPECT_EQ(jewel->GetSubJewelLevel(AccountJewelStatType::Defence), 2);
}
