// The rules of the gachas. They draw with the chances that the client's rate popup shows.
#include "core/ids/goods.h"
#include "data/messages/GachaMessages.h"
#include "data/tables/Fwd.h"
#include "data/tables/shop/GachaLineUpScheduleProto.h"
#include "data/tables/shop/GachaMainProto.h"
#include "data/tables/shop/GachaNormalGoodsGroupProto.h"
#include "data/tables/shop/GachaNormalGroupProto.h"
#include "servers/web/Trade.h"
#include "servers/web/WebRule.h"

#include <random>

namespace servers::gacha_rules {
constexpr const char* Feature = "gacha";

// How often an account has drawn, and the line-ups that it has chosen.
struct Record {
    std::vector<GachaInfo> counts;
    std::vector<GachaCustomList> lineUps;
    FIELDS(Record, counts, lineUps)

    GachaInfo& CountOf(int32_t gachaIndex)
    {
        const auto found = std::ranges::find(counts, gachaIndex, &GachaInfo::gachaMainIndex);
        return found != counts.end() ? *found : counts.emplace_back(GachaInfo{.gachaMainIndex = gachaIndex});
    }
};

// The goods that a draw can bring, each with its weight.
struct Pool {
    std::vector<const GachaNormalGoodsGroupProto*> goods;
    std::vector<double> weights;

    void Add(const GachaNormalGoodsGroupProto& row, double weight)
    {
        goods.push_back(&row);
        weights.push_back(std::max(weight, 0.0));
    }
};

const GachaMainProto& GachaOf(Call& call, int32_t index, GachaType type)
{
    const auto* gacha = call.tables.Find<GachaMainProto>("GachaMainTable", [&](const GachaMainProto& row) {
        return row.index() == index && row.unused == 0 && row.gachaType == type;
    });
    if (!gacha)
        throw Refusal{Refusal::BadRequest, "This summon is not on offer."};
    return *gacha;
}

// Refuses goods that are in none of the gacha's groups.
const GachaNormalGoodsGroupProto& GoodsOf(Call& call, const GachaMainProto& gacha, int32_t index)
{
    const std::vector<int32_t> groups = gacha.LineUpGroupList();
    const auto* goods =
        call.tables.Find<GachaNormalGoodsGroupProto>("GachaNormalGoodsGroupTable", [&](const auto& row) {
            return row.index() == index && std::ranges::count(groups, row.gachaNormalGoodsGroup) > 0 &&
                   HasGoods(call, row.rewardType, row.contentsIndex);
        });
    if (!goods)
        throw Refusal{Refusal::BadRequest, "This summon has no such fighter."};
    return *goods;
}

std::vector<int32_t> PickUpsOf(Call& call, const GachaMainProto& gacha)
{
    std::vector<int32_t> pickUps;
    for (const int32_t group : gacha.LineUpGroupList()) {
        const auto* open = call.tables.Find<GachaLineUpScheduleProto>("GachaLineUpScheduleTable", [&](const auto& row) {
            return row.index() == group && row.useOpenTime <= call.now && call.now < row.useCloseTime;
        });
        for (const int32_t index : open ? open->GoodsGroupList() : std::vector<int32_t>())
            if (std::ssize(pickUps) < gacha.selectPickupCount)
                pickUps.push_back(index);
    }
    return pickUps;
}

Pool NormalPool(Call& call, const GachaMainProto& gacha)
{
    const std::vector<int32_t> groups = gacha.LineUpGroupList();
    const std::vector<int32_t> pickUps = PickUpsOf(call, gacha);
    Pool pool;
    std::vector<const GachaNormalGoodsGroupProto*> others;
    for (const auto& row : call.tables.Rows<GachaNormalGoodsGroupProto>("GachaNormalGoodsGroupTable")) {
        if (!HasGoods(call, row.rewardType, row.contentsIndex))
            continue;
        if (std::ranges::count(pickUps, row.index()) > 0)
            pool.Add(row, gacha.selectPickupRate);
        else if (std::ranges::count(groups, row.gachaNormalGoodsGroup) > 0)
            others.push_back(&row);
    }
    const double rest = 100 - gacha.selectPickupRate * static_cast<double>(pickUps.size());
    for (const GachaNormalGoodsGroupProto* row : others)
        pool.Add(*row, rest / static_cast<double>(others.size()));
    return pool;
}

Pool LineUpPool(Call& call, const GachaMainProto& gacha)
{
    Pool pool;
    for (const GachaCustomList& chosen : call.account.Load<Record>(Feature).lineUps)
        if (chosen.gachaMainIndex == gacha.index())
            pool.Add(GoodsOf(call, gacha, chosen.gachaNormalGoodsGroupIndex), 1);
    if (std::ssize(pool.goods) != gacha.selectPickupCount)
        throw Refusal{Refusal::BadRequest, "The line-up is not complete."};
    return pool;
}

// Takes the price of `drawCount` draws, and gives as many goods of the pool.
template <class Reply>
Reply Draw(Call& call, const GachaMainProto& gacha, int32_t drawCount, const Pool& pool)
{
    const auto* price = call.tables.Find<GachaNormalGroupProto>("GachaNormalGroupTable", [&](const auto& row) {
        return row.gachaNormalGroup == gacha.gachaGroup && row.normalCategory == drawCount;
    });
    if (!price || pool.goods.empty())
        throw Refusal{Refusal::BadRequest, "This summon can't be made."};
    Pay(call, static_cast<CurrencyType>(price->priceIndex), price->priceValue);

    Reply reply;
    std::mt19937 dice(std::random_device{}());
    std::discrete_distribution<size_t> chances(pool.weights.begin(), pool.weights.end());
    for (int32_t drawn = 0; drawn < drawCount; ++drawn) {
        const GachaNormalGoodsGroupProto& goods = *pool.goods[chances(dice)];
        reply.rewardContentsList.push_back(Give(call, goods.rewardType, goods.contentsIndex, goods.goodsCount));
    }

    auto record = call.account.Load<Record>(Feature);
    record.CountOf(gacha.index()).buyCount += drawCount;
    call.account.Store(Feature, record);
    reply.gachaInfo = record.CountOf(gacha.index());
    reply.AccountMoney = call.account.money;
    reply.itemList = call.changedItems;
    return reply;
}

GachaInfoResponse Info(Call& call)
{
    const auto record = call.account.Load<Record>(Feature);
    return {.AccountMoney = call.account.money, .gachaInfoList = record.counts, .gachaCustomList = record.lineUps};
}

// An incomplete line-up is stored too, but can't be drawn from.
GachaCustomResponse Choose(Call& call, const GachaCustomReqeust& request)
{
    const GachaMainProto& gacha = GachaOf(call, request.gachaMainIndex, GachaType::LineUp);
    if (std::ssize(request.indexList) > gacha.selectPickupCount)
        throw Refusal{Refusal::BadRequest, "The line-up has too many fighters."};

    auto record = call.account.Load<Record>(Feature);
    std::erase_if(record.lineUps, [&](const GachaCustomList& old) { return old.gachaMainIndex == gacha.index(); });
    for (const int32_t index : request.indexList) {
        if (std::ranges::count(request.indexList, index) > 1)
            throw Refusal{Refusal::BadRequest, "The line-up names a fighter twice."};
        record.lineUps.push_back({gacha.index(), GoodsOf(call, gacha, index).index()});
    }
    call.account.Store(Feature, record);
    return {.AccountMoney = call.account.money, .gachaCustomList = record.lineUps};
}

GachaPlayResponse Play(Call& call, const GachaPlayRequest& request)
{
    const GachaMainProto& gacha = GachaOf(call, request.gachaMainIndex, GachaType::Normal);
    return Draw<GachaPlayResponse>(call, gacha, request.normalCategory, NormalPool(call, gacha));
}

GachaCustomPlayResponse PlayLineUp(Call& call, const GachaCustomPlayRequest& request)
{
    const GachaMainProto& gacha = GachaOf(call, request.gachaMainIndex, GachaType::LineUp);
    return Draw<GachaCustomPlayResponse>(call, gacha, request.normalCategory, LineUpPool(call, gacha));
}

const bool s_registered = AddWebRules({
    {"gacha/gachaInfo", Info},
    {"gacha/gachaCustom", Choose},
    {"gacha/gachaPlay", Play},
    {"gacha/customPlay", PlayLineUp},
});
} // namespace servers::gacha_rules
