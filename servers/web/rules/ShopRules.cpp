// The rules of the shop: goods for a currency, goods for real money, red dia, and the age band.
#include "servers/web/rules/ShopRules.h"

#include "core/ids/goods.h"
#include "core/ids/lobby.h"
#include "data/messages/BillingMessages.h"
#include "data/messages/ExchangeMessages.h"
#include "data/messages/PlayerMessages.h"
#include "data/tables/shop/ShopGoodsProto.h"
#include "servers/web/Calendar.h"
#include "servers/web/Trade.h"
#include "servers/web/WebRule.h"
#include "servers/web/rules/ExchangeRules.h"
#include "servers/web/rules/PostRules.h"

#include <ranges>

namespace servers::shop_rules {
using TAV::Table::Protocol::ShopGoodsProto;

// A purchase for real money, from its registration on.
struct Order {
    std::string transactionId;
    int32_t goodsIndex = 0;
    bool isDelivered = false;
    int64_t time = 0;

    // The goods as they were sold, since they may leave the store. Orders from before they were kept have none.
    std::optional<ShopGoodsProto> goods;
    FIELDS(Order, transactionId, goodsIndex, isDelivered, time, goods)
};

struct ShopState {
    std::vector<api::ShopGoodsQty> counts;
    std::vector<Order> orders;
    api::AgeInfo age;

    // The red dia that were bought in the window which opened at `redDiaWindow`.
    int64_t redDiaBought = 0;
    int64_t redDiaWindow = 0;
    FIELDS(ShopState, counts, orders, age, redDiaBought, redDiaWindow)
};

// --- Goods ---

int64_t NextReset(const ShopGoodsProto& goods, int64_t now)
{
    switch (goods.purchaseResetType) {
    case CorvaneShop_PurchaseResetType::DAILY: return now - now % Day + Day;
    case CorvaneShop_PurchaseResetType::WEEKLY: return StartOfWeek(now) + Week;
    case CorvaneShop_PurchaseResetType::MONTHLY: return StartOfNextMonth(now);
    default: return 0;
    }
}

// Returns null for goods that the content lacks. An old account may have bought some.
const ShopGoodsProto* TryFindGoods(const Call& call, int32_t goodsIndex)
{
    return call.tables.Find<ShopGoodsProto>(
        "ShopGoodsTable", [&](const ShopGoodsProto& row) { return row.shopGoodsIndex == goodsIndex; });
}

const ShopGoodsProto& FindGoods(const Call& call, int32_t goodsIndex)
{
    const ShopGoodsProto* goods = TryFindGoods(call, goodsIndex);
    if (!goods)
        throw Refusal{Refusal::BadRequest, "There are no such goods."};
    return *goods;
}

// Leaves out the counts of other periods. Such a period may lie ahead, if the clock was wrong then. An old account can
// also have counts from before the goods had a period.
ShopState LoadState(const Call& call)
{
    auto state = call.account.Load<ShopState>("shop");
    std::erase_if(state.counts, [&](const api::ShopGoodsQty& count) {
        const ShopGoodsProto* goods = TryFindGoods(call, count.goodsIndex);
        return !goods || count.resetTime != NextReset(*goods, call.now);
    });
    return state;
}

int32_t BuyCount(const ShopState& state, int32_t goodsIndex)
{
    const auto count = std::ranges::find(state.counts, goodsIndex, &api::ShopGoodsQty::goodsIndex);
    return count == state.counts.end() ? 0 : count->buyCount;
}

// A slot may be empty, and everybody has all fighters.
bool IsNothingToGive(GoodsType type)
{
    return type == GoodsType::None || type == GoodsType::Character;
}

// Tells whether a player can get all that the goods contain.
bool CanBeDelivered(const Call& call, const ShopGoodsProto& goods)
{
    Account account = call.account;
    Call trial{account, call.accounts, call.tables, call.backend, call.now};
    try {
        for (const auto& [type, index, count] : goods.Slots()) {
            if (!HasGoods(call, type, index))
                return false;
            if (!IsNothingToGive(type))
                Give(trial, type, index, count);
        }
        return true;
    } catch (const Refusal&) {
        return false;
    }
}

// The shop may still show goods that have gone off sale since it was opened, at midnight for example.
void RefuseUnlessOnSale(Call& call, const ShopState& state, const ShopGoodsProto& goods)
{
    // The client has a text for this code.
    constexpr int32_t SoldOut = 593003;
    const bool isOver = goods.useGoodsCloseTime != 0 && goods.useGoodsCloseTime <= call.now;
    if (goods.visible == 0 || call.now < goods.useGoodsOpenTime || isOver || !CanBeDelivered(call, goods))
        throw Refusal{SoldOut};
    if (!goods.IsUnlimited() && BuyCount(state, goods.index()) >= goods.purchaseLimitCount)
        throw Refusal{SoldOut};
    if (goods.beforeGoodsIndex == 0)
        return;
    const ShopGoodsProto& before = FindGoods(call, goods.beforeGoodsIndex);
    if (BuyCount(state, before.index()) < std::max(before.purchaseLimitCount, 1))
        throw Refusal{SoldOut};
}

// Returns null when the goods have left the store, and the order doesn't hold them.
const ShopGoodsProto* GoodsOf(const Call& call, const Order& order)
{
    return order.goods ? &*order.goods : TryFindGoods(call, order.goodsIndex);
}

struct Worth {
    CurrencyType currency;
    int32_t amount;
};

// Returns the price. For real money it is as many diamonds as the largest pack brings for that.
Worth WorthOf(const ShopGoodsProto& goods)
{
    const auto price = static_cast<int32_t>(std::ceil(goods.priceValue));
    return goods.IsInAppGoods() ? Worth{CurrencyType::DIA, price * 120} : Worth{goods.priceType, price};
}

// Sends or gives the goods, and counts the purchase.
void Deliver(Call& call, ShopState& state, const ShopGoodsProto& goods)
{
    const auto slots = goods.Slots();
    const auto filled = std::ranges::count_if(slots, [](const auto& slot) { return !IsNothingToGive(slot.type); });
    const Worth worth = WorthOf(goods);

    // Goods without a shop belong to the battle pass, which counts them in the inventory.
    const bool comeByMail = goods.shopIndex != 0;

    // The last mail comes on top of the mailbox.
    for (const auto& [type, index, count] : std::views::reverse(slots)) {
        if (IsNothingToGive(type))
            continue;
        if (comeByMail)
            SendPost(call, {.postType = static_cast<int32_t>(PostData_PostType::ShopPurchase),
                            .contentsType = static_cast<int32_t>(type),
                            .contentsIndex = index,
                            .contentsCount = count,
                            .expireTime = NeverExpires,
                            .postStringIndex1 = goods.shopIndex,
                            .postStringIndex2 = goods.index(),
                            .postStringIndex3 = static_cast<int32_t>(worth.currency),
                            .postStringIndex4 = static_cast<int32_t>(worth.amount / filled)});
        else
            Give(call, type, index, count);
    }

    const int32_t bought = BuyCount(state, goods.index()) + 1;
    std::erase_if(state.counts, [&](const api::ShopGoodsQty& count) { return count.goodsIndex == goods.index(); });
    state.counts.push_back({goods.shopIndex, goods.index(), bought, NextReset(goods, call.now)});
}

api::ShopGoodsQtyListResponse ListCounts(Call& call)
{
    return {.serverTime = call.now, .ShopGoodsQtyList = LoadState(call).counts};
}

api::ShopGoodsBuyResponse Buy(Call& call, const api::ShopGoodsBuyRequest& request)
{
    const ShopGoodsProto& goods = FindGoods(call, request.shopGoodsIndex);
    const bool knowsPrice =
        request.priceType == static_cast<int32_t>(goods.priceType) && request.priceValue == goods.priceValue;
    if (goods.IsInAppGoods() || request.buyCount != 1 || !knowsPrice)
        throw Refusal{Refusal::BadRequest, "That is not the price of these goods."};

    ShopState state = LoadState(call);
    RefuseUnlessOnSale(call, state, goods);
    Pay(call, goods.priceType, core::Decimal(goods.priceValue));
    Deliver(call, state, goods);
    call.account.Store("shop", state);
    return {.serverTime = call.now,
            .AccountMoney = call.account.money,
            .shopGoodsQtyList = state.counts,
            .itemList = call.changedItems};
}

// --- Real money ---

// Minors may spend only so much in a month. The client's texts name these amounts, in dollars.
void RefuseAboveLimitOfAge(Call& call, const ShopState& state, const ShopGoodsProto& goods)
{
    constexpr int32_t ExceedsLimit = 120104;
    constexpr float Limits[] = {50, 200};
    if (state.age.AgeLevel < 1 || state.age.AgeLevel > 2)
        return;
    float spent = goods.priceValue;
    for (const Order& order : state.orders) {
        if (!order.isDelivered || StartOfMonth(order.time) != StartOfMonth(call.now))
            continue;
        if (const ShopGoodsProto* bought = GoodsOf(call, order))
            spent += bought->priceValue;
    }
    if (spent > Limits[state.age.AgeLevel - 1])
        throw Refusal{ExceedsLimit, "The spending limit for this age is reached."};
}

api::BillingInitializeResponse RegisterOrder(Call& call, const api::BillingInitializeRequest& request)
{
    const ShopGoodsProto& goods = FindGoods(call, request.shopGoodsIndex);
    if (!goods.IsInAppGoods() || goods.priceIndex != request.itemId)
        throw Refusal{Refusal::BadRequest, "The store doesn't sell these goods."};
    ShopState state = LoadState(call);
    RefuseUnlessOnSale(call, state, goods);
    RefuseAboveLimitOfAge(call, state, goods);

    // The store keeps the open purchases of all players of a device by these numbers.
    const std::string transactionId = std::to_string(call.account.usn * 1'000'000 + std::ssize(state.orders) + 1);
    state.orders.push_back({transactionId, goods.index(), false, call.now, goods});
    call.account.Store("shop", state);
    const Json order = {{"resCode", 0},
                        {"transactionId", transactionId},
                        {"applicationId", "dev"},
                        {"productId", goods.priceIndex},
                        {"amount", 1}};
    return {.InitializeResult = order.dump()};
}

// What a player gets for goods that are no more. Those that neither the order nor the store knows count as the dearest.
ShopGoodsProto Compensation(int32_t goodsIndex, const ShopGoodsProto* goods)
{
    const ShopGoodsProto sold = goods ? *goods : ShopGoodsProto{.shopIndex = 1, .priceValue = 10};
    const Worth worth = WorthOf(sold);
    return {.shopGoodsIndex = goodsIndex,
            .shopIndex = sold.shopIndex,
            .goodsType01 = GoodsType::Currency,
            .goodsId01 = static_cast<int32_t>(worth.currency),
            .goodsValue01 = worth.amount,
            .purchaseResetType = sold.purchaseResetType};
}

// Returns the verdict on one purchase. An order is delivered once, however often its receipt comes.
int32_t Settle(Call& call, ShopState& state, const std::string& transactionId)
{
    constexpr int32_t Delivered = 0;
    constexpr int32_t Unknown = 1;
    constexpr int32_t DeliveredBefore = 2;

    const auto order = std::ranges::find(state.orders, transactionId, &Order::transactionId);
    if (order == state.orders.end())
        return Unknown;
    if (std::exchange(order->isDelivered, true))
        return DeliveredBefore;

    const ShopGoodsProto* goods = GoodsOf(call, *order);
    Deliver(call, state, goods && CanBeDelivered(call, *goods) ? *goods : Compensation(order->goodsIndex, goods));
    return Delivered;
}

api::BillingVerifyVqbillResponse Verify(Call& call, const api::BillingVerifyVqbillRequest& request)
{
    const Json purchases = request.Purchases.empty() ? Json::array() : Json::parse(request.Purchases, nullptr, false);
    if (!purchases.is_array())
        throw Refusal{Refusal::BadRequest, "The purchases can't be read."};

    ShopState state = LoadState(call);
    Json results = Json::array();
    for (const Json& purchase : purchases) {
        if (!purchase.contains("transactionId"))
            throw Refusal{Refusal::BadRequest, "A purchase names no transaction."};
        const Json& id = purchase["transactionId"];
        const std::string transactionId = id.is_string() ? id.get<std::string>() : id.dump();
        results.push_back({{"transactionId", transactionId}, {"result", Settle(call, state, transactionId)}});
    }
    call.account.Store("shop", state);
    return {.VerifyResult = Json{{"resCode", 0}, {"results", results}}.dump(),
            .ShopGoodsQtyList = state.counts,
            .itemList = call.changedItems,
            .AccountMoney = call.account.money};
}

BareReply StateAge(Call& call, const api::AgeLevelUpdateRequest& request)
{
    if (request.AgeLevel < 1 || request.AgeLevel > 3)
        throw Refusal{Refusal::BadRequest, "There is no such age band."};
    ShopState state = LoadState(call);
    state.age = {request.AgeLevel, call.now};
    call.account.Store("shop", state);
    return BareReply{};
}

// --- Red dia ---

// The result codes for which the client has a text.
constexpr int32_t RedDiaNotOnSale = 910103;
constexpr int32_t RedDiaSoldOut = 910302;

constexpr int64_t RedDiaPerWeek = 1000;

core::Decimal DiaPerRedDia()
{
    return core::Decimal(5) / 2;
}

// Red dia is sold from the closing of the weekly exchange to its next opening. During the exchange, the storage names
// the coming window.
RedDiaStorage Storage(const Call& call)
{
    const ExchangeTimes exchange = TimesOfExchange(call);
    const bool isBeforeExchange = call.now < exchange.opening;
    const int64_t opening = isBeforeExchange ? exchange.closing - Week : exchange.closing;
    const int64_t closing = isBeforeExchange ? exchange.opening : exchange.opening + Week;
    const ShopState state = LoadState(call);
    return {.amount = RedDiaPerWeek - (state.redDiaWindow == opening ? state.redDiaBought : 0),
            .accAmount = RedDiaPerWeek,
            .startTime = closing - Week,
            .sellTime = opening,
            .endTime = closing};
}

template <class Reply>
Reply ReportStorage(Call& call)
{
    return {.serverUtcTime = call.now, .accountMoney = call.account.money, .redDiaStorage = Storage(call)};
}

RedDiaBuyInfoResponse RedDiaInfo(Call& call)
{
    auto reply = ReportStorage<RedDiaBuyInfoResponse>(call);
    reply.buyRate = DiaPerRedDia();
    return reply;
}

RedDiaBuyExecuteResponse BuyRedDia(Call& call, const RedDiaBuyExecuteRequest& request)
{
    const RedDiaStorage storage = Storage(call);
    if (call.now < storage.sellTime)
        throw Refusal{RedDiaNotOnSale};
    if (request.buyRedDia < 1)
        throw Refusal{Refusal::BadRequest, "The amount is not positive."};
    if (request.buyRedDia > storage.amount)
        throw Refusal{RedDiaSoldOut};
    Pay(call, CurrencyType::DIA, DiaPerRedDia() * request.buyRedDia);
    Give(call, CurrencyType::RED_DIA, request.buyRedDia);

    ShopState state = LoadState(call);
    state.redDiaWindow = storage.sellTime;
    state.redDiaBought = RedDiaPerWeek - storage.amount + request.buyRedDia;
    call.account.Store("shop", state);
    return ReportStorage<RedDiaBuyExecuteResponse>(call);
}

const bool s_registered = AddWebRules({
    {"shop/shopGoodsQtyList", ListCounts},
    {"shop/shopGoodsBuy", Buy},
    {"billing/vqbillInitialize", RegisterOrder},
    {"billing/vqbillVerify", Verify},
    {"player/ageLevelUpdate", StateAge},
    {"redDiaStorage/buyInfo", RedDiaInfo},
    {"redDiaStorage/buyRefresh", ReportStorage<RedDiaBuyInfoRefreshResponse>},
    {"redDiaStorage/buyExecute", BuyRedDia},
});
} // namespace servers::shop_rules

api::AgeInfo servers::StatedAge(const Account& account)
{
    return account.Load<shop_rules::ShopState>("shop").age;
}
