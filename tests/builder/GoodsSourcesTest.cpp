// Whatever the game shows as something to own must be had somewhere.
#include "core/ids/goods.h"
#include "data/tables/account/AccountIconFrameProto.h"
#include "data/tables/account/AccountIconProto.h"
#include "data/tables/account/AccountLevelingProto.h"
#include "data/tables/account/AccountTitleBGProto.h"
#include "data/tables/account/AccountTitleProto.h"
#include "data/tables/account/LobbyBGMProto.h"
#include "data/tables/account/LobbyFighterBGProto.h"
#include "data/tables/account/LobbyFighterProto.h"
#include "data/tables/account/LobbyFighterVoiceProto.h"
#include "data/tables/battle/ModeProto.h"
#include "data/tables/events/AchievementProto.h"
#include "data/tables/events/AttendanceRewardProto.h"
#include "data/tables/events/EventFighterMasteryPhaseProto.h"
#include "data/tables/events/PassRewardGroupProto.h"
#include "data/tables/items/ControllerBoxProto.h"
#include "data/tables/items/ControllerGradeProto.h"
#include "data/tables/items/CurrencyProto.h"
#include "data/tables/items/ItemProto.h"
#include "data/tables/items/JewelProto.h"
#include "data/tables/items/MysteryBoxProto.h"
#include "data/tables/items/RewardGroupProto.h"
#include "data/tables/shop/GachaNormalGoodsGroupProto.h"
#include "data/tables/shop/ShopGoodsProto.h"
#include "servers/Backend.h"
#include "servers/web/WebApi.h"
#include "servers/web/WebRule.h"
#include "tests/support/InstalledContent.h"

#include <set>

#include <gtest/gtest.h>

namespace {
using namespace TAV::Table::Protocol;

// Gathers all goods that a player can get.
class Sources {
public:
    Sources()
    {
        AddWhatANewPlayerHas();
        for (const auto& row : Rows<ShopGoodsProto>("ShopGoodsTable"))
            for (const ShopGoodsProto::Slot& slot : row.Slots())
                Add(slot.type, slot.id);
        for (const auto& row : Rows<AchievementProto>("AchievementTable"))
            Add(row.clearRewardGoodsType, row.clearRewardGoodsIndex);
        for (const auto& row : Rows<EventFighterMasteryPhaseProto>("EventFighterMasteryPhaseTable"))
            Add(row.rewardGoodsType, row.rewardGoodsIndex);
        for (const auto& row : Rows<GachaNormalGoodsGroupProto>("GachaNormalGoodsGroupTable"))
            Add(row.rewardType, row.contentsIndex);
        for (const auto& row : Rows<AttendanceRewardProto>("AttendanceRewardTable"))
            AddGroup(row.rewardIndex);
        for (const auto& row : Rows<PassRewardGroupProto>("PassRewardGroupTable"))
            AddGroup(row.rewardIndex);
        for (const auto& row : Rows<AccountLevelingProto>("AccountLevelingTable"))
            AddGroup(row.bonusReward);
        for (const auto& row : Rows<ModeProto>("ModeTable"))
            for (const int32_t group : {row.winRewardGroup, row.loseRewardGroup})
                AddGroup(group);
    }

    // Everybody has the rows that are marked as a default.
    template <class Row>
    void ExpectAllOf(const std::string& table, GoodsType type)
    {
        EXPECT_FALSE(Rows<Row>(table).empty()) << table;
        for (const Row& row : Rows<Row>(table)) {
            bool isDefault = false;
            if constexpr (requires { row.isDefault; })
                isDefault = row.isDefault == 1;
            EXPECT_TRUE(isDefault || m_found.contains({type, row.index()}))
                << "nothing gives the row " << row.index() << " of " << table;
        }
    }

private:
    template <class Row>
    const std::vector<Row>& Rows(const std::string& table)
    {
        return m_tables.Rows<Row>(table);
    }

    // The index of a controller is its grade. What comes out of the goods is added, too.
    void Add(GoodsType type, int32_t index)
    {
        if (!m_found.emplace(type, index).second)
            return;
        if (type == GoodsType::MysteryBox)
            for (const auto& box : Rows<MysteryBoxProto>("MysteryBoxTable"))
                if (box.index() == index)
                    AddGroup(box.rewardGroup);
        if (type == GoodsType::Item)
            for (const auto& item : Rows<ItemProto>("ItemTable"))
                if (item.index() == index && item.itemType == ItemType::RewardBox)
                    AddGroup(item.onUseGetValue);
        if (type == GoodsType::ControllerBox)
            AddControllersOf(index);

        // Two controllers of a grade mint a box of that grade.
        if (type == GoodsType::ControllerItem)
            Add(GoodsType::ControllerBox, index);
    }

    void AddControllersOf(int32_t boxIndex)
    {
        for (const auto& box : Rows<ControllerBoxProto>("ControllerBoxTable")) {
            if (box.index() != boxIndex)
                continue;
            int32_t grade = 0;
            for (const int32_t chance : {box.getControllerGrade01Probability, box.getControllerGrade02Probability,
                                         box.getControllerGrade03Probability, box.getControllerGrade04Probability,
                                         box.getControllerGrade05Probability}) {
                ++grade;
                if (chance > 0)
                    Add(GoodsType::ControllerItem, grade);
            }
        }
    }

    void AddGroup(int32_t group)
    {
        for (const auto& row : Rows<RewardGroupProto>("RewardGroupTable"))
            if (row.rewardGroup == group && row.randomRewardProbability > 0)
                Add(row.goodsType, row.goodsTypeIndex);
    }

    void AddWhatANewPlayerHas()
    {
        servers::Backend backend({.built = &TestContent()});
        const std::string accountId = backend.Web().SignIn("new").accountId;
        backend.Web().Change(accountId, [&](servers::Call& call) {
            const Json mails = servers::FindWebRule("post/postRead")->answer(call, {{"pageNo", 1}});
            for (const Json& mail : mails.at("postList"))
                Add(static_cast<GoodsType>(mail.at("contentsType").get<int32_t>()), mail.at("contentsIndex"));
        });
        const servers::Account account = backend.Web().AccountOf(accountId);
        for (const api::Item& item : account.items)
            if (item.Qty > 0)
                Add(GoodsType::Item, item.ItemIndex);
        for (const ControllerItem& controller : account.controllers)
            Add(GoodsType::ControllerItem, controller.grade);
        for (const ControllerJewel& jewel : account.jewels)
            Add(GoodsType::Jewel, jewel.jewelIndex);
        for (const AccountTitleIndexInfo& title : account.titles)
            Add(GoodsType::AccountTitle, title.AccountTitleIndex);
        for (const AccountTitleBGIndexInfo& banner : account.titleBackgrounds)
            Add(GoodsType::AccountTitleBG, banner.AccountTitleBGIndex);
        const std::pair<CurrencyType, core::Decimal> money[] = {
            {CurrencyType::FM, account.money.fm},          {CurrencyType::ZRT, account.zrt},
            {CurrencyType::DIA, account.money.allDia},     {CurrencyType::BLACK_DIA, account.money.allBlackDia},
            {CurrencyType::RED_DIA, account.money.redDia},
        };
        for (const auto& [currency, amount] : money)
            if (amount > 0)
                Add(GoodsType::Currency, static_cast<int32_t>(currency));
    }

    servers::ServerTables m_tables{TestContent().tableRows};
    std::set<std::pair<GoodsType, int32_t>> m_found;
};

TEST(GoodsSources, LeaveNothingOutThatTheGameShows)
{
    Sources sources;
    sources.ExpectAllOf<CurrencyProto>("CurrencyTable", GoodsType::Currency);
    sources.ExpectAllOf<ItemProto>("ItemTable", GoodsType::Item);
    sources.ExpectAllOf<ControllerGradeProto>("ControllerGradeTable", GoodsType::ControllerItem);
    sources.ExpectAllOf<ControllerBoxProto>("ControllerBoxTable", GoodsType::ControllerBox);
    sources.ExpectAllOf<MysteryBoxProto>("MysteryBoxTable", GoodsType::MysteryBox);
    sources.ExpectAllOf<JewelProto>("JewelTable", GoodsType::Jewel);
    sources.ExpectAllOf<AccountIconProto>("AccountIconTable", GoodsType::ProfileIcon);
    sources.ExpectAllOf<AccountIconFrameProto>("AccountIconFrameTable", GoodsType::ProfileIconFrame);
    sources.ExpectAllOf<AccountTitleProto>("AccountTitleTable", GoodsType::AccountTitle);
    sources.ExpectAllOf<AccountTitleBGProto>("AccountTitleBGTable", GoodsType::AccountTitleBG);
    sources.ExpectAllOf<LobbyFighterProto>("LobbyFighterTable", GoodsType::LobbyFighter);
    sources.ExpectAllOf<LobbyFighterBGProto>("LobbyFighterBGTable", GoodsType::LobbyFighterBG);
    sources.ExpectAllOf<LobbyFighterVoiceProto>("LobbyFighterVoiceTable", GoodsType::LobbyFighterVoice);
    sources.ExpectAllOf<LobbyBGMProto>("LobbyBGMTable", GoodsType::LobbyBGM);
}
} // namespace
