#include "servers/web/NewAccount.h"

#include "core/ids/goods.h"
#include "data/tables/Fwd.h"
#include "data/tables/account/AccountIconFrameProto.h"
#include "data/tables/account/AccountIconProto.h"
#include "data/tables/account/AccountTitleBGProto.h"
#include "data/tables/account/AccountTitleProto.h"
#include "data/tables/account/LobbyBGMProto.h"
#include "data/tables/account/LobbyFighterBGProto.h"
#include "data/tables/account/LobbyFighterProto.h"
#include "data/tables/account/LobbyFighterVoiceProto.h"
#include "data/tables/items/ControllerBoxProto.h"
#include "data/tables/items/ItemProto.h"
#include "data/tables/items/JewelProto.h"
#include "data/tables/items/MysteryBoxProto.h"
#include "servers/Backend.h"
#include "servers/web/Points.h"
#include "servers/web/Seasons.h"
#include "servers/web/Trade.h"

#include <ranges>

namespace servers {
namespace new_account {
constexpr int32_t MasteryPoints = 30;

template <class Row>
int32_t DefaultIndex(Call& call, const std::string& table)
{
    const Row* row = call.tables.Find<Row>(table, [](const Row& each) { return each.isDefault == 1; });
    return row ? row->index() : 0;
}

// Everybody has what is marked as a default, and starts with the first of it.
template <class Row>
void GiveDefaults(Call& call, GoodsType type, const std::string& table)
{
    int32_t isFirst = 1;
    for (const Row& row : call.tables.Rows<Row>(table))
        if (row.isDefault == 1)
            call.account.lobbyCosmetics.push_back({.ItemType = static_cast<int32_t>(type),
                                                   .ItemIndex = row.index(),
                                                   .EquipItem = std::exchange(isFirst, 0)});
}

// Gives so many of each of the table's first rows, whatever their numbers are.
template <class Row>
void GiveFirst(Call& call, GoodsType type, const std::string& table, size_t rows, int32_t count = 1)
{
    for (const Row& row : call.tables.Rows<Row>(table) | std::views::take(rows))
        Give(call, type, row.index(), count);
}

void GiveMoney(Call& call)
{
    Give(call, CurrencyType::FM, 15'000);
    Give(call, CurrencyType::DIA, 100);
    Give(call, CurrencyType::BLACK_DIA, 100);
    Give(call, CurrencyType::RED_DIA, 50);
    Give(call, CurrencyType::ZRT, 5);
}

void GiveItems(Call& call)
{
    for (const ItemProto& item : call.tables.Rows<ItemProto>("ItemTable")) {
        switch (static_cast<ItemType>(item.itemType)) {
        case ItemType::FighterMasteryPoint: Give(call, GoodsType::Item, item.index(), MasteryPoints); break;
        case ItemType::APRecover:
        case ItemType::SummonTicket:
        case ItemType::SelectTicket:
        case ItemType::RewardBox: Give(call, GoodsType::Item, item.index(), 1); break;
        default: break;
        }
    }
}

// Gives enough to try everything: three controllers, one of them worn, and three jewels of each type. None is equipped,
// because the client hears of them only in the inventory or at its next sign-in.
void GiveEquipment(Call& call)
{
    for (const int32_t grade : {3, 1, 2})
        Give(call, GoodsType::ControllerItem, grade, 1);
    int32_t& durability = call.account.controllers[1].durability;
    durability = durability * 3 / 5;
    GiveFirst<JewelProto>(call, GoodsType::Jewel, "JewelTable", 4, 3);
}

// Two places for mystery boxes stay free. With one, the first match could already bring the notice that all are taken.
void GiveBoxes(Call& call)
{
    const auto isUncommon = [](const ControllerBoxProto& row) { return row.boxGrade == ControllerGradeType::Uncommon; };
    if (const auto* box = call.tables.Find<ControllerBoxProto>("ControllerBoxTable", isUncommon))
        Give(call, GoodsType::ControllerBox, box->index(), 1);
    GiveFirst<MysteryBoxProto>(call, GoodsType::MysteryBox, "MysteryBoxTable", 2);
}

void GiveTitles(Call& call)
{
    GiveFirst<AccountTitleProto>(call, GoodsType::AccountTitle, "AccountTitleTable", 2);
    GiveFirst<AccountTitleBGProto>(call, GoodsType::AccountTitleBG, "AccountTitleBGTable", 2);
}

void GiveDefaultLooks(Call& call)
{
    call.account.look = {.iconIndex = DefaultIndex<AccountIconProto>(call, "AccountIconTable"),
                         .iconFrameIndex = DefaultIndex<AccountIconFrameProto>(call, "AccountIconFrameTable")};
    GiveDefaults<LobbyFighterProto>(call, GoodsType::LobbyFighter, "LobbyFighterTable");
    GiveDefaults<LobbyFighterBGProto>(call, GoodsType::LobbyFighterBG, "LobbyFighterBGTable");
    GiveDefaults<LobbyFighterVoiceProto>(call, GoodsType::LobbyFighterVoice, "LobbyFighterVoiceTable");
    GiveDefaults<LobbyBGMProto>(call, GoodsType::LobbyBGM, "LobbyBGMTable");
}
} // namespace new_account

void SetUpNewAccount(Call& call, const std::string& playerId, int32_t number)
{
    Account& account = call.account;
    account.playerId = playerId;
    account.usn = UsnOf(number);
    account.accountId = fmt::format("P{:05}", number);
    account.nickname = fmt::format("Player{}", number);
    account.firstConnectTime = call.now;
    account.lastConnectTime = call.now;
    account.loginCount = 1;
    account.tutorial = call.backend.options.newAccountsPlayTutorial ? 0 : 1;
    account.season = {.season = CurrentSeason(call).season, .tier = TierOfRating(call.tables, 0)};
    new_account::GiveMoney(call);
    new_account::GiveItems(call);
    new_account::GiveTitles(call);
    new_account::GiveEquipment(call);
    new_account::GiveBoxes(call);
    new_account::GiveDefaultLooks(call);
    SetUpPoints(call);
    if (call.backend.options.setUpAccount)
        call.backend.options.setUpAccount(call);
}
} // namespace servers
