// The rule of refilling action points.
#include "core/ids/goods.h"
#include "data/messages/PlayerMessages.h"
#include "data/tables/items/ItemProto.h"
#include "servers/web/Settings.h"
#include "servers/web/Trade.h"

namespace servers::action_point_rules {
using TAV::Table::Protocol::ItemProto;

constexpr int32_t WithItem = 1;
constexpr int32_t WithDia = 2;

ActionPointResponse Refill(Call& call, const ActionPointRequest& request)
{
    if (request.buyType == WithDia) {
        Pay(call, CurrencyType::DIA, IntSetting2(call.tables, ConfigType::APRecoverCost, 1));
        call.account.money.actionPoint += IntSetting(call.tables, ConfigType::APRecoverCost, 1);
        return {.accountMoney = call.account.money};
    }

    const ItemProto* item = call.tables.Find<ItemProto>("ItemTable", [&](const ItemProto& row) {
        return row.itemIndex == request.itemIndex && row.itemType == ItemType::APRecover;
    });
    if (request.buyType != WithItem || !item)
        throw Refusal{Refusal::BadRequest, "This item refills no action points."};
    PayItem(call, item->itemIndex, 1);
    call.account.money.actionPoint += item->onUseGetValue;
    return {.accountMoney = call.account.money, .remainItem = call.changedItems.back()};
}

const bool s_registered = AddWebRules({{"player/actionPoint", Refill}});
} // namespace servers::action_point_rules
