#include "net/web/calls/ItemCalls.h"

#include "data/messages/BillingMessages.h"
#include "data/messages/ExchangeMessages.h"
#include "data/messages/GachaMessages.h"
#include "data/messages/ItemMessages.h"
#include "data/messages/ShopMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/model/goods/Goods.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "economy/shop/ShopManager.h"
#include "engine/system/Application.h"
#include "net/web/Post.h"
#include "net/web/calls/GachaDraw.h"
#include "sdk/session/Util.h"

namespace {
void ParseGachaInfo(const GachaInfoResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
}

void ParseGachaCustom(const GachaCustomResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
}

template <class Reply>
GachaDraw ParseGachaPlay(const Reply& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    ReplyAppliers::TakeItemList(reply.itemList);
    return {ReplyAppliers::TakeGoodsRewardList(reply.rewardContentsList), reply.gachaInfo};
}

void ParseItemInventory(const ItemInventoryResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);

    // A new player has had no profile yet, and hears of the first items here.
    MyInfo::ItemInventory()->SetItem(reply.itemList);
    ControllerJewelManager::Instance()->SetControllerJewelDatas(
        ReplyAppliers::TakeControllerJewelDatas(reply.controllerJewelList));
    ControllerBoxManager::Instance()->SetControllerBoxDatas(
        ReplyAppliers::TakeControllerBoxDatas(reply.controllerBoxList));
    ControllerItemManager::Instance()->SetControllerItemDatas(
        ReplyAppliers::TakeControllerItemDatas(reply.controllerList), /*checkLevelUp=*/false);
}

// Serves tickets and reward boxes.
template <class Reply>
std::vector<GameData::Goods> ParseUsedItem(const Reply& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    ReplyAppliers::TakeCharacterFatigueInfo(reply.characterFatigueList);
    ReplyAppliers::TakeGrantedGoods(reply);
    return ReplyAppliers::TakeGoodsRewardList(reply.rewardContentsList);
}

std::optional<GameData::Goods> ParseSelectTicket(const ItemSelectTicketResponse& reply)
{
    std::vector<GameData::Goods> rewards = ParseUsedItem(reply);
    if (rewards.empty())
        return {};
    return std::move(rewards.front());
}

// Serves every call of the black dia exchange and the red dia storage.
template <class Reply>
void ParseExchange(const Reply& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.accountMoney);
    ReplyAppliers::TakeCharacterFatigueInfo(reply.characterFatigueList);
}

void ParseShopGoodsQtyList(const api::ShopGoodsQtyListResponse& reply)
{
    ShopManager::Instance()->RecvShopGoodsQtyList(reply);
}

void ParseShopGoodsBuy(const api::ShopGoodsBuyResponse& reply)
{
    ShopManager::Instance()->RecvShopGoodsBuy(reply);
}

void Parse_ShopIAPVerify(const api::BillingVerifyVqbillResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    ReplyAppliers::TakeItemList(reply.itemList);
    ShopManager::Instance()->UpdateShopGoodsQtyList(reply.ShopGoodsQtyList);
}

std::string Parse_ShopIAPRewardVerify(const api::BillingVerifyBillrewardResponse& reply)
{
    return reply.ResultMessage;
}
} // namespace

WebCall ItemCalls::SendGachaInfo(Then<const GachaInfoResponse&> then)
{
    return Post("gacha/gachaInfo", BareRequest{}, Apply(ParseGachaInfo, std::move(then)));
}

WebCall ItemCalls::SendGachaCustom(int32_t mainIndex, std::vector<int32_t> goodsGroups, Then<> then)
{
    return Post("gacha/gachaCustom",
                GachaCustomReqeust{.gachaMainIndex = mainIndex, .indexList = std::move(goodsGroups)},
                Apply(ParseGachaCustom, std::move(then)));
}

WebCall ItemCalls::SendGachaCustomPlay(int32_t mainIndex, int32_t category, Then<GachaDraw> then)
{
    return Post("gacha/customPlay", GachaCustomPlayRequest{.gachaMainIndex = mainIndex, .normalCategory = category},
                Apply(ParseGachaPlay<GachaCustomPlayResponse>, std::move(then)));
}

WebCall ItemCalls::SendGachaplay(int32_t mainIndex, int32_t category, Then<GachaDraw> then)
{
    return Post("gacha/gachaPlay", GachaPlayRequest{.gachaMainIndex = mainIndex, .normalCategory = category},
                Apply(ParseGachaPlay<GachaPlayResponse>, std::move(then)));
}

WebCall ItemCalls::SendItemInventory(int32_t goodsType, Then<> then)
{
    return Post("item/inventory", ItemInventoryRequest{.tabGoodsType = goodsType},
                Apply(ParseItemInventory, std::move(then)));
}

WebCall ItemCalls::RefreshInventory()
{
    return Post("item/inventory", ItemInventoryRequest{}, Apply(ParseItemInventory, Then<>()),
                {.showIndicator = false});
}

WebCall ItemCalls::SendSummonTicket(int32_t itemIndex, int32_t count, Then<std::vector<GameData::Goods>> then)
{
    return Post("item/summonTicket", ItemSummonTicketRequest{.itemIndex = itemIndex, .itemQty = count},
                Apply(ParseUsedItem<ItemSummonTicketResponse>, std::move(then)));
}

WebCall ItemCalls::SendSelectTicket(int32_t itemIndex, int32_t goodsGroupIndex,
                                    Then<std::optional<GameData::Goods>> then)
{
    return Post("item/selectTicket",
                ItemSelectTicketRequest{.itemIndex = itemIndex, .gachaNormalGoodsGroupIndex = goodsGroupIndex},
                Apply(ParseSelectTicket, std::move(then)));
}

WebCall ItemCalls::SendRewardBox(int32_t itemIndex, Then<std::vector<GameData::Goods>> then)
{
    return Post("item/rewardBox", ItemRewardBoxRequest{.itemIndex = itemIndex},
                Apply(ParseUsedItem<ItemRewardBoxResponse>, std::move(then)));
}

WebCall ItemCalls::Send_BlackDiaExchangeInfo(Then<const BlackDiaExchangeInfoResponse&> then)
{
    return Post("redDiaStorage/exchangeInfo", BlackDiaExchangeInfoRequest{},
                Apply(ParseExchange<BlackDiaExchangeInfoResponse>, std::move(then)));
}

WebCall ItemCalls::Send_BlackDiaExchangeRefresh(Then<const BlackDiaExchangeRefreshResponse&> then)
{
    return Post("redDiaStorage/exchangeRefresh", BlackDiaExchangeRefreshRequest{},
                Apply(ParseExchange<BlackDiaExchangeRefreshResponse>, std::move(then)));
}

WebCall ItemCalls::Send_BlackDiaExchangeExecute(int32_t useFm, Then<const BlackDiaExchangeExecuteResponse&> then)
{
    return Post("redDiaStorage/exchangeExecute", BlackDiaExchangeExecuteRequest{.useFm = useFm},
                Apply(ParseExchange<BlackDiaExchangeExecuteResponse>, std::move(then)));
}

WebCall ItemCalls::Send_RedDiaBuyInfo(Then<const RedDiaBuyInfoResponse&> then)
{
    return Post("redDiaStorage/buyInfo", RedDiaBuyInfoRequest{},
                Apply(ParseExchange<RedDiaBuyInfoResponse>, std::move(then)));
}

WebCall ItemCalls::Send_RedDiaBuyInfoRefresh(Then<const RedDiaBuyInfoRefreshResponse&> then)
{
    return Post("redDiaStorage/buyRefresh", RedDiaBuyInfoRefreshRequest{},
                Apply(ParseExchange<RedDiaBuyInfoRefreshResponse>, std::move(then)));
}

WebCall ItemCalls::Send_RedDiaBuyExecute(int32_t redDia, Then<const RedDiaBuyExecuteResponse&> then)
{
    return Post("redDiaStorage/buyExecute", RedDiaBuyExecuteRequest{.buyRedDia = redDia},
                Apply(ParseExchange<RedDiaBuyExecuteResponse>, std::move(then)));
}

WebCall ItemCalls::SendShopGoodsQtyList(int32_t shopIndex, Then<> then)
{
    return Post("shop/shopGoodsQtyList", api::ShopGoodsQtyListRequest{.shopIndex = shopIndex},
                Apply(ParseShopGoodsQtyList, std::move(then)));
}

WebCall ItemCalls::SendShopGoodsBuy(int32_t shopIndex, int32_t goodsIndex, int32_t priceType, float priceValue,
                                    Then<> then)
{
    const api::ShopGoodsBuyRequest request{.shopIndex = shopIndex,
                                           .shopGoodsIndex = goodsIndex,
                                           .buyCount = 1,
                                           .priceType = priceType,
                                           .priceValue = priceValue};
    return Post("shop/shopGoodsBuy", request, Apply(ParseShopGoodsBuy, std::move(then)));
}

WebCall ItemCalls::Send_ShopIAPInitialize(int32_t shopIndex, int32_t goodsIndex, std::string itemId,
                                          std::string storeType, Then<const api::BillingInitializeResponse&> then)
{
    const api::BillingInitializeRequest request{.shopIndex = shopIndex,
                                                .shopGoodsIndex = goodsIndex,
                                                .itemId = std::move(itemId),
                                                .storeType = std::move(storeType)};
    return Post("billing/vqbillInitialize", request, OnAnyReply<api::BillingInitializeResponse>(std::move(then)));
}

WebCall ItemCalls::Send_ShopIAPVerify(std::string storeType, std::string verifyType, std::string purchases,
                                      bool remainTransactions, Then<const api::BillingVerifyVqbillResponse&> then)
{
    const api::BillingVerifyVqbillRequest request{.StoreType = std::move(storeType),
                                                  .VerifyType = std::move(verifyType),
                                                  .Purchases = std::move(purchases),
                                                  .RemainTransactions = remainTransactions,
                                                  .ApplicationId = Application::Machine().identifier,
                                                  .TimeZone = VelquorS::Util::GetTimeZone()};
    return Post("billing/vqbillVerify", request, ApplySilently(Parse_ShopIAPVerify, std::move(then)));
}

WebCall ItemCalls::Send_ShopIAPRewardVerify(std::string storeType, bool isLogin, Then<std::string> then)
{
    const api::BillingVerifyBillrewardRequest request{.StoreType = std::move(storeType),
                                                      .Login = isLogin,
                                                      .ApplicationId = Application::Machine().identifier,
                                                      .TimeZone = VelquorS::Util::GetTimeZone()};
    return Post("billing/billrewardVerify", request, Apply(Parse_ShopIAPRewardVerify, std::move(then)));
}

std::map<int32_t, std::vector<int32_t>> ItemCalls::ParseGachaLineUps(const GachaInfoResponse& reply)
{
    std::map<int32_t, std::vector<int32_t>> lineUps;
    for (const GachaCustomList& choice : reply.gachaCustomList)
        lineUps[choice.gachaMainIndex].push_back(choice.gachaNormalGoodsGroupIndex);
    return lineUps;
}
