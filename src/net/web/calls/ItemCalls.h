#pragma once
#include "data/messages/MessageFwd.h"
#include "net/web/WebCall.h"

#include <map>
#include <optional>
#include <vector>

struct BlackDiaExchangeExecuteResponse;
struct BlackDiaExchangeInfoResponse;
struct BlackDiaExchangeRefreshResponse;
struct GachaInfoResponse;
struct RedDiaBuyExecuteResponse;
struct RedDiaBuyInfoRefreshResponse;
struct RedDiaBuyInfoResponse;
struct GachaDraw;

namespace TAV::Vyr::Api::Protocol {
struct BillingInitializeResponse;
struct BillingVerifyVqbillResponse;
} // namespace TAV::Vyr::Api::Protocol

// The calls about gachas, items, exchanges and the shop. Draws and used items hand the goods that they give to `then`.
class ItemCalls {
public:
    // ParseGachaLineUps reads the chosen line-ups from the reply.
    WebCall SendGachaInfo(Then<const GachaInfoResponse&> then);

    // Saves the goods groups of a line-up gacha.
    WebCall SendGachaCustom(int32_t mainIndex, std::vector<int32_t> goodsGroups, Then<> then);

    WebCall SendGachaCustomPlay(int32_t mainIndex, int32_t category, Then<GachaDraw> then);
    WebCall SendGachaplay(int32_t mainIndex, int32_t category, Then<GachaDraw> then);
    WebCall SendItemInventory(int32_t goodsType, Then<> then);

    // Brings the inventory up to date behind whatever the player does, without the busy indicator.
    WebCall RefreshInventory();

    WebCall SendSummonTicket(int32_t itemIndex, int32_t count, Then<std::vector<GameData::Goods>> then);
    WebCall SendSelectTicket(int32_t itemIndex, int32_t goodsGroupIndex, Then<std::optional<GameData::Goods>> then);
    WebCall SendRewardBox(int32_t itemIndex, Then<std::vector<GameData::Goods>> then);
    WebCall Send_BlackDiaExchangeInfo(Then<const BlackDiaExchangeInfoResponse&> then);
    WebCall Send_BlackDiaExchangeRefresh(Then<const BlackDiaExchangeRefreshResponse&> then);
    WebCall Send_BlackDiaExchangeExecute(int32_t useFm, Then<const BlackDiaExchangeExecuteResponse&> then);
    WebCall Send_RedDiaBuyInfo(Then<const RedDiaBuyInfoResponse&> then);
    WebCall Send_RedDiaBuyInfoRefresh(Then<const RedDiaBuyInfoRefreshResponse&> then);
    WebCall Send_RedDiaBuyExecute(int32_t redDia, Then<const RedDiaBuyExecuteResponse&> then);

    WebCall SendShopGoodsQtyList(int32_t shopIndex, Then<> then);
    WebCall SendShopGoodsBuy(int32_t shopIndex, int32_t goodsIndex, int32_t priceType, float priceValue, Then<> then);

    // Opens a purchase in the store. Is silent.
    WebCall Send_ShopIAPInitialize(int32_t shopIndex, int32_t goodsIndex, std::string itemId, std::string storeType,
                                   Then<const api::BillingInitializeResponse&> then);

    // Has the server check the store's receipts and send the goods, which mostly come by mail. Is silent.
    WebCall Send_ShopIAPVerify(std::string storeType, std::string verifyType, std::string purchases,
                               bool remainTransactions, Then<const api::BillingVerifyVqbillResponse&> then);

    // Asks for the store's rewards, and hands over the server's message.
    WebCall Send_ShopIAPRewardVerify(std::string storeType, bool isLogin, Then<std::string> then);

    // Returns the chosen goods groups of each line-up gacha, by its main index.
    static std::map<int32_t, std::vector<int32_t>> ParseGachaLineUps(const GachaInfoResponse& reply);
};
