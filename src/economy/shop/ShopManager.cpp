#include "economy/shop/ShopManager.h"

#include "app/messages/MessageDispatcher.h"
#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "core/ids/goods.h"
#include "core/ids/lobby.h"
#include "core/ids/scenes.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/ShopMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/shop/ShopGoodsTable.h"
#include "data/tables/shop/ShopTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/purchase/AgeLimitController.h"
#include "economy/purchase/ItemRegInfo.h"
#include "economy/purchase/VyrIAPManager.h"
#include "economy/shop/Controller_Shop.h"
#include "economy/wallet/QuilvexController.h"
#include "engine/system/Clock.h"
#include "lobby/frame/NewMarkManager.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ItemCalls.h"

#include <cmath>

// --- The shop screen ---

void ShopManager::OpenShopView(int32_t shopIndex)
{
    // A shortcut without a sub-index has -1.
    if (shopIndex <= 0) {
        const auto shops = TableData::ShopTable::ShopListWithoutPopupStore();
        if (shops.empty())
            return;
        shopIndex = shops.front()->shopIndex;
    }
    if (SceneManager::IsCurrentScene(SceneType::Shop))
        return MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::ChangeTab, shopIndex);

    // A match may be found, or a fight begin, at any step of the way to the shop. The store may take its time.
    const Ref<UIManager> ui = UIManager::Instance;
    const Then<int32_t> enter = ThenIfHere{ui, [](int32_t tab) { Instance()->GotoShop(tab); }};
    const Then<> count = ThenIfHere{ui, [=] { Instance()->RequestShopGoodsQtyList(shopIndex, enter); }};
    const Then<> settle = ThenIfHere{ui, [=] { MyInfo::IAPManager()->RequestRemainTransactions(count); }};
    const Then<> confirmAge = ThenIfHere{ui, [=] { AgeLimitController::Instance()->OpenShopConfirmAge(settle); }};
    MyInfo::IAPManager()->RequestSkuList(confirmAge);
}

void ShopManager::GotoShop(int32_t shopIndex)
{
    SceneManager::ChangeCurrentScene(SceneType::Shop, /*loadingImage=*/false, LoadingTipType::None,
                                     std::make_shared<Controller_Shop::Param>(shopIndex));
}

// --- Counts of purchases ---

WebCall ShopManager::RequestShopGoodsQtyList(int32_t shopIndex, Then<int32_t> withShopIndex)
{
    return NetworkManager::WEB<ItemCalls>()->SendShopGoodsQtyList(
        shopIndex, {UIManager::Instance, [=] { withShopIndex(shopIndex); }});
}

void ShopManager::RecvShopGoodsQtyList(const api::ShopGoodsQtyListResponse& reply)
{
    GameDefine::UpdateServerTime(reply.serverTime);
    UpdateShopGoodsQtyList(reply.ShopGoodsQtyList);
}

void ShopManager::UpdateShopGoodsQtyList(std::span<const api::ShopGoodsQty> counts)
{
    std::erase_if(m_shopGoodsBuyInfo, [](const auto& entry) {
        const auto& [key, record] = entry;
        const ShopGoodsProto* goods = TableData::ShopGoodsTable::Find(key.second);
        if (!goods)
            return true;
        return goods->purchaseResetType != CorvaneShop_PurchaseResetType::NONE &&
               DateTimeExts::IsTimePassed(DateTimeExts::ToDateTime(record.resetTime));
    });
    for (const api::ShopGoodsQty& count : counts)
        m_shopGoodsBuyInfo[{count.shopIndex, count.goodsIndex}] = {std::max(count.buyCount, 0), count.resetTime};
}

int32_t ShopManager::BuyCount(int32_t shopIndex, int32_t goodsIndex) const
{
    const auto found = m_shopGoodsBuyInfo.find({shopIndex, goodsIndex});
    return found == m_shopGoodsBuyInfo.end() ? 0 : found->second.buyCount;
}

// --- Buying ---

void ShopManager::BuyGoods(int32_t shopGoodsIndex, Then<int32_t> OnBuyComplete)
{
    const ShopGoodsProto* goods = TableData::ShopGoodsTable::Find(shopGoodsIndex);
    if (!goods || m_purchase.IsPending() || Clock::UnscaledTime() < m_nextPurchase)
        return;

    // The goods of a battle pass belong to no shop, and their own screen tells of them.
    const auto complete = [=, this, isOfShop = goods->shopIndex != 0, name = goods->Name()] {
        OnBuyComplete(shopGoodsIndex);
        if (!isOfShop)
            return;
        constexpr double slowDoubleClick = 1; // seconds
        m_nextPurchase = Clock::UnscaledTime() + slowDoubleClick;
        NewMarkManager::Instance()->Register(NewMarkUIType::Post, true);
        UIManager::Instance->OpenSystemTimeNotice(FormatTag("System.shop.BuyingCompletedNotification.Name", name), 2);
    };
    if (goods->IsInAppGoods()) {
        const VYRIAP::ItemRegInfo info{goods->shopIndex, shopGoodsIndex, goods->priceIndex, goods->Name()};
        return MyInfo::IAPManager()->CheckIAPPurchase(info, complete);
    }
    if (!CurrencyManager::Instance()->CheckNeedCurrency(goods->priceType, goods->priceValue))
        return Notice("System.ChangeNickName_Notice02.Name");

    m_purchase = NetworkManager::WEB<ItemCalls>()->SendShopGoodsBuy(goods->shopIndex, shopGoodsIndex,
                                                                    static_cast<int32_t>(goods->priceType),
                                                                    goods->priceValue, {UIManager::Instance, complete});
}

void ShopManager::RecvShopGoodsBuy(const api::ShopGoodsBuyResponse& reply)
{
    GameDefine::UpdateServerTime(reply.serverTime);
    CurrencyManager::Instance()->UpdateAccountMoney(reply.AccountMoney);
    UpdateShopGoodsQtyList(reply.shopGoodsQtyList);
    MyInfo::ItemInventory()->SetItem(reply.itemList);
}

std::string ShopManager::PriceByType(const ShopGoodsProto& goods)
{
    if (goods.IsInAppGoods() && MyInfo::IsInstantiated())
        for (const VYRIAP::Item& product : MyInfo::IAPManager()->GetItemList())
            if (product.itemId == goods.priceIndex)
                return product.dispAmount;

    // A decimal can't hold what a damaged row may say.
    const bool isAmount = std::abs(goods.priceValue) < 1e18f;
    return isAmount ? QuilvexController::ZRTToString(core::Decimal(goods.priceValue)) : "";
}

std::string ShopManager::ShopRemainTime(int64_t endTime)
{
    const TimeSpan left = DateTimeExts::GetRemainTime(DateTimeExts::ToDateTime(endTime));
    if (left.Days() > 0)
        return FormatTag("System.Corvane.ShopGoodsTable_PeriodMin01", left.Days(), left.Hours());
    if (left.Hours() > 0)
        return FormatTag("System.Corvane.ShopGoodsTable_PeriodMin02", left.Hours(), left.Minutes());
    if (left.Minutes() > 0)
        return FormatTag("System.Corvane.ShopGoodsTable_PeriodMin03", left.Minutes());
    return FormatTag("System.Corvane.ShopGoodsTable_PeriodMin04");
}

// --- Nothing calls these yet ---

void ShopManager::SetInAppPurchaseCompleteCallback(std::function<void()> action)
{
    if (VYRIAP::PurchaseAttempt* attempt = MyInfo::IAPManager()->RunningAttempt())
        attempt->m_onInAppPurchaseComplete = std::move(action);
}

void ShopManager::InvokeInAppPurchaseComplete()
{
    VYRIAP::PurchaseAttempt* attempt = MyInfo::IAPManager()->RunningAttempt();
    if (!attempt)
        return;
    if (const auto action = std::exchange(attempt->m_onInAppPurchaseComplete, nullptr))
        action();
}
