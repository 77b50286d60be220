#include "app/settings/LocalPrefsManager.h"
#include "core/ids/goods.h"
#include "core/ids/net.h"
#include "data/messages/MasteryMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/goods/Goods.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/match/FatigueChecker.h"
#include "data/tables/battle/ModeTable.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/items/GoodsTable.h"
#include "data/tables/items/ItemTable.h"
#include "data/tables/system/HelpTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/fighters/FatigueUpdater.h"
#include "economy/fighters/FighterMasteryManager.h"
#include "economy/inventory/AccountIconManager.h"
#include "economy/inventory/GoodsManager.h"
#include "economy/inventory/ItemInventory.h"
#include "net/realtime/records.pb.h"

#include <gtest/gtest.h>

namespace {
struct BalanceWatcher {
    void OnFm(int64_t fm) { heard += "fm " + std::to_string(fm) + ", "; }

    void OnDia(core::Decimal dia) { heard += "dia " + dia.ToString() + ", "; }

    void OnItems(const ItemInventory::Items&) { ++itemChanges; }

    std::string heard;
    int32_t itemChanges = 0;
};

// Gives the account the fighters 1, 2 and so on, with these fatigue points.
CharacterCardManager* GiveFighters(const std::vector<int32_t>& points)
{
    std::vector<CharacterProto> rows;
    std::vector<FighterFatigueInfo> fatigue;
    for (int32_t index = 1; index <= std::ssize(points); ++index) {
        rows.emplace_back().characterIndex = index;
        fatigue.push_back({.characterIndex = index, .point = points[index - 1]});
    }
    TableData::CharacterTable::SetRows(std::move(rows));
    MyInfo::CharacterCardManager()->Initialize();
    FatigueUpdater::UpdateFighterFatigue(fatigue);
    return MyInfo::CharacterCardManager();
}
} // namespace

TEST(Currencies, ListenersHearTheTotalOnRegisteringAndOnEachRecord)
{
    BalanceWatcher watcher;
    CurrencyManager* currencies = CurrencyManager::Instance();
    currencies->RegistFMListener({&watcher, &BalanceWatcher::OnFm});
    currencies->RegistDiaListener({&watcher, &BalanceWatcher::OnDia});
    currencies->UpdateAccountMoney(std::nullopt);
    currencies->UpdateAccountMoney(api::AccountMoney{.fm = 7, .dia = 1, .freeDia = 2, .allDia = 3});
    currencies->RemoveFMListener({&watcher, &BalanceWatcher::OnFm});
    currencies->SetFM(8, false);
    EXPECT_EQ(watcher.heard, "fm 0, dia 0, fm 7, dia 3, ");
    EXPECT_EQ(currencies->GetStringNoColor(CurrencyType::DIA_free), "2");
    EXPECT_EQ(currencies->Get(CurrencyType::DIA_free), 0);
}

TEST(Currencies, PricesAreComparedWithoutRoundingErrors)
{
    CurrencyManager* currencies = CurrencyManager::Instance();
    currencies->SetFM(99'999'999, false);
    currencies->SetBlackDia(0, 0, core::Decimal::Scaled(1, 1));
    EXPECT_TRUE(currencies->CheckNeedCurrency(CurrencyType::FM, 99'999'999));
    EXPECT_FALSE(currencies->CheckNeedCurrency(CurrencyType::FM, 100'000'000));
    EXPECT_TRUE(currencies->CheckNeedCurrency(CurrencyType::BLACK_DIA, 0.1f));
    EXPECT_FALSE(currencies->CheckNeedCurrency(CurrencyType::BLACK_DIA, 0.101f));
}

TEST(Currencies, TheRewardIsTheFmGainedSinceItWasSaved)
{
    TableData::GoodsTable::SetRows({{.goodsIndex = 1, .goodsType = GoodsType::Currency}});
    CurrencyManager* currencies = CurrencyManager::Instance();
    currencies->SetFM(1000, true);
    currencies->SetFM(1250, true);
    EXPECT_EQ(currencies->GetRewardFm().value().Count, 250);
    currencies->SetFM(900, true);
    EXPECT_FALSE(currencies->GetRewardFm());
}

TEST(Currencies, TheTokenBalanceJoinsItsTwoParts)
{
    const std::array<const char*, 3> cases[] = {
        {"12", "500000000000000000", "12.5"},
        {"0", "1", "0.000000000000000001"},
        {"12", "x", "12"},
        {"", "5", "0"},
    };
    for (const auto& [major, minor, balance] : cases) {
        CurrencyManager::Instance()->UpdateZRT(major, minor);
        EXPECT_EQ(CurrencyManager::Instance()->OwnZRT().ToString(), balance);
    }
}

TEST(ItemInventory, KeepsTheReportedCountsOfKnownItems)
{
    TableData::ItemTable::SetRows({{.itemIndex = 3}, {.itemIndex = 1}, {.itemIndex = 2}});
    ItemInventory* inventory = MyInfo::ItemInventory();
    inventory->Initialize();
    BalanceWatcher watcher;
    inventory->RegistChangedItemListener({&watcher, &BalanceWatcher::OnItems});

    inventory->SetItem(std::vector<api::Item>{{1, 5}, {2, 0}, {9, 4}});
    EXPECT_EQ(watcher.itemChanges, 1);
    EXPECT_EQ(GoodsManager::Instance()->GetOwnGoodsCount(GoodsType::Item, 1), 5);
    EXPECT_FALSE(inventory->IsFirstAcquire(2));
    EXPECT_TRUE(inventory->IsFirstAcquire(3));
    EXPECT_TRUE(inventory->IsFirstAcquire(9));

    google::protobuf::RepeatedPtrField<TAV::C2S::Protocol::Item> won;
    for (int32_t index : {1, 3}) {
        won.Add()->set_item_index(index);
        won.rbegin()->set_qty(2);
    }
    inventory->SetItem(won);
    EXPECT_EQ(watcher.itemChanges, 3);
    EXPECT_EQ(inventory->GetItemCount(1), 2);
}

TEST(FighterMastery, ACartridgeLightsTheRedDotUntilTheMasteryIsOpen)
{
    const auto mastery = GiveFighters({1})->GetCharacterCard(1)->MasteryData;
    TableData::ItemTable::SetRows({{.itemIndex = 5, .itemType = ItemType::FighterCartridge, .characterIndex = 1}});
    MyInfo::ItemInventory()->AddItem(5, 1);
    EXPECT_TRUE(FighterMasteryManager::CheckReddot());

    const FighterMasteryInfoProfile profiles[] = {
        {},
        {FighterMasteryInfo{.characterIndex = 9}},
        {FighterMasteryInfo{.characterIndex = 1, .totalLevel = 4}},
    };
    FighterMasteryManager::SetProfileData(profiles);
    MyInfo::ItemInventory()->AddItem(5, 1);
    EXPECT_FALSE(FighterMasteryManager::CheckReddot());
    EXPECT_EQ(mastery->TotalLevel, 4);
}

TEST(Fatigue, OnlyFightersWhoCanPayCountAsReady)
{
    CharacterCardManager* cards = GiveFighters({12, 4, 10});
    EXPECT_EQ(cards->GetTotalFatigue(), 26);
    EXPECT_TRUE(cards->CheckFatigue(10, 2));
    EXPECT_FALSE(cards->CheckFatigue(10, 3));
    EXPECT_TRUE(cards->CheckFatigue(0, 3));
}

TEST(Fatigue, TheCheckerChargesThePoolWithWhatTheChosenLack)
{
    CharacterCardManager* cards = GiveFighters({7, 12});
    TableData::ModeTable::SetRows({{.modeIndex = 3, .costFatiguePoints = 10}});
    FatigueChecker checker(3);
    const auto chosen = cards->GetCharacterCards(std::vector{1, 99, 2});
    checker.UpdateFatigueValue(chosen);
    checker.UpdateFatigueValue(chosen);
    EXPECT_EQ(checker.CurrentValue, -3);
}

TEST(Fatigue, TheHelpPageIsDueWhenAFighterRunsOut)
{
    TableData::HelpTable::SetRows({{.helpIndex = FatigueUpdater::FATIGUE_WEBVIEW_ONESHOT}});
    GiveFighters({1});
    FatigueUpdater::UpdateFighterFatigue(std::vector<FighterFatigueInfo>{{.characterIndex = 9}});
    EXPECT_FALSE(LocalPrefsManager::FatigueWebviewOneshot());
    FatigueUpdater::UpdateFighterFatigue(std::vector<FighterFatigueInfo>{{.characterIndex = 1}});
    EXPECT_TRUE(LocalPrefsManager::FatigueWebviewOneshot());
}

TEST(AccountIcons, CopiesAreToldApartByTheirItemNumber)
{
    AccountIconManager* icons = AccountIconManager::Instance();
    const GoodsManager* goods = GoodsManager::Instance();
    icons->UpdateData(std::vector<profileIcon>{{5, 1}, {5, 2}}, DataRefreshType::Update);
    EXPECT_EQ(goods->GetOwnGoodsCount(GoodsType::ProfileIcon, 5), 2);

    icons->UpdateData(std::vector<profileIcon>{{6, 2}}, DataRefreshType::Take);
    EXPECT_EQ(goods->GetOwnGoodsCount(GoodsType::ProfileIcon, 5), 1);
    EXPECT_TRUE(goods->IsFirstAcquire(GoodsType::ProfileIcon, 6));

    icons->UpdateData(std::vector<profileIcon>{}, DataRefreshType::Update);
    EXPECT_TRUE(icons->OwnIconDataList.empty());
    EXPECT_FALSE(goods->IsFirstAcquire(GoodsType::ProfileIcon, 5));
}
