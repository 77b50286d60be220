// How ShopManager opens the popup store in the lobby, and sells its goods.
#include "app/popups/Notice.h"
#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "core/ids/views.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/tables/shop/ShopGoodsTable.h"
#include "data/tables/shop/ShopTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/currency/NeedCurrencyController.h"
#include "economy/shop/ShopManager.h"
#include "economy/shop/UIPopup_PopupStore.h"
#include "lobby/home/UIView_Lobby_2.h"
#include "platform/MarketingSDK.h"

namespace popup_store {
int32_t PurchasesLeft(const ShopGoodsProto& goods)
{
    const int32_t bought = ShopManager::Instance()->BuyCount(goods.shopIndex, goods.shopGoodsIndex);
    return std::max(GameDefine::PopupStoreMaxCount, bought) - bought;
}

// Stands beside a label that says what the time means.
std::string TimeUntil(int64_t closeTime)
{
    return DateTimeExts::GetCommonRemainTime(DateTimeExts::GetRemainTime(DateTimeExts::ToDateTime(closeTime)));
}

UIPopup_PopupStore::Stock StockOf(const ShopProto& shop, const ShopGoodsProto& goods)
{
    const int32_t left = PurchasesLeft(goods);
    const int64_t closeTime = ShopManager::PopupStoreCloseTime(shop, goods);
    return {.count = FormatTag("System.Corvane.Shop.Remain.Count.Value.Name", left, GameDefine::PopupStoreMaxCount),
            .time = closeTime != 0 ? TimeUntil(closeTime) : "",
            .isSoldOut = left == 0};
}
} // namespace popup_store

int64_t ShopManager::PopupStoreCloseTime(const ShopProto& shop, const ShopGoodsProto& goods)
{
    const bool closes = shop.ordinaryShopCehck != 1 && shop.useShopCloseTime != 0;
    return closes ? std::min(goods.useGoodsCloseTime, shop.useShopCloseTime) : goods.useGoodsCloseTime;
}

WebCall ShopManager::RequestPopupStoreQtyList(Then<int32_t> withShopIndex)
{
    if (const ShopProto* shop = TableData::ShopTable::FindPopupStore())
        return RequestShopGoodsQtyList(shop->shopIndex, std::move(withShopIndex));
    withShopIndex(0);
    return {};
}

void ShopManager::OpenPopupStore(Then<> closed)
{
    const ShopProto* shop = TableData::ShopTable::FindPopupStore();
    if (!shop)
        return Notice("System.Corvane.Shop.TimeNotice.CanNotBuy.02.Name");
    const auto offers = TableData::ShopGoodsTable::ShopGoods(shop->shopIndex);
    if (offers.empty())
        return;

    const ShopGoodsProto& goods = *offers.front();
    UIPopup_PopupStore::Open({.goods = CorvaneShop::ShopGoods(goods),
                              .stock = popup_store::StockOf(*shop, goods),
                              .closed = std::move(closed)});
}

void ShopManager::OnClickPopupStoreBuy(int32_t shopGoodsIndex)
{
    const ShopGoodsProto* goods = TableData::ShopGoodsTable::Find(shopGoodsIndex);
    if (!goods)
        return;
    if (!goods->IsInAppGoods() && !CurrencyManager::Instance()->CheckNeedCurrency(goods->priceType, goods->priceValue))
        return NeedCurrencyController::OpenNeedCurrencyPopup(
            goods->priceType, FormatTag("System.Corvane.Shop.ControllerBox.TimeNotice.CanNotBuy.01.Name"));
    if (popup_store::PurchasesLeft(*goods) == 0)
        return Notice("System.Corvane.Shop.TimeNotice.CanNotBuy.01.Name");
    if (!goods->IsOpen())
        return Notice("System.Corvane.Shop.TimeNotice.CanNotBuy.02.Name");

    const auto recount = [shopIndex = goods->shopIndex](int32_t) {
        const auto show = [](int32_t shop) { Instance()->OnBuyPopupStore(shop); };
        Instance()->RequestShopGoodsQtyList(shopIndex, {UIManager::Instance, show});
    };
    BuyGoods(shopGoodsIndex, {UIManager::Instance, recount});
}

void ShopManager::OnBuyPopupStore(int32_t shopIndex)
{
    MarketingSDK::SendAppEvent(MarketingSDK::Event::controller_buying);
    const UIManager& ui = *UIManager::Instance;
    const ShopProto* shop = TableData::ShopTable::Find(shopIndex);
    const auto offers = TableData::ShopGoodsTable::ShopGoods(shopIndex);
    if (!ui.ContainsAtStack(eUIType::P_PopupStore_canvas) || !shop || offers.empty())
        return;

    const UIPopup_PopupStore::Stock stock = popup_store::StockOf(*shop, *offers.front());
    ui.FindComponent<UIPopup_PopupStore>(eUIType::P_PopupStore_canvas)->SetStock(stock);
    if (const auto lobby = ui.FindComponent<UIView_Lobby_2>(eUIType::V_Lobby_canvas)) {
        lobby->SetPopupStoreRemain(stock.count);
        lobby->EnablePopupStoreSoldOut(stock.isSoldOut);
    }
}
