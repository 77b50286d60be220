// How ShopManager sells the upgrade and the points of a battle pass.
#include "app/popups/Notice.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/model/events/BattlePassData.h"
#include "data/tables/items/CurrencyTable.h"
#include "data/tables/shop/ShopGoodsTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/currency/NeedCurrencyController.h"
#include "economy/shop/ShopManager.h"
#include "lobby/pass/UIPopup_BattlePassPoint.h"
#include "lobby/pass/UIPopup_BattlePassUpgrade.h"
#include "platform/MarketingSDK.h"

namespace pass_purchase {
// What one of the two popups sells, and what follows.
struct Offer {
    ShopGoodsProto goods;
    DateTime closeTime;
    Then<> bought;
    Then<> ended;
    bool isUpgrade = false;

    // What follows the purchase, until the popup closes.
    std::shared_ptr<WebCall> counting = std::make_shared<WebCall>();
};

void Complete(BattlePassPurchasePopup* popup, const Offer& offer)
{
    if (offer.isUpgrade)
        MarketingSDK::SendAppEvent(MarketingSDK::Event::battlepass_buying);
    const auto counted = [popup, bought = offer.bought](int32_t) {
        popup->Close();
        bought();
    };
    *offer.counting = ShopManager::Instance()->RequestShopGoodsQtyList(offer.goods.shopIndex, {popup, counted});
}

void Confirm(BattlePassPurchasePopup* popup, const Offer& offer)
{
    const ShopGoodsProto& goods = offer.goods;
    if (DateTimeExts::IsTimePassed(offer.closeTime)) {
        popup->Close();
        return offer.ended();
    }
    if (!goods.IsInAppGoods() && !CurrencyManager::Instance()->CheckNeedCurrency(goods.priceType, goods.priceValue))
        return NeedCurrencyController::OpenNeedCurrencyPopup(goods.priceType,
                                                             FormatTag("System.ChangeNickName_Notice02.Name"));
    if (!goods.IsOpen())
        return Notice("System.Corvane.Shop.TimeNotice.CanNotBuy.02.Name");
    ShopManager::Instance()->BuyGoods(goods.index(), {popup, [popup, offer](int32_t) { Complete(popup, offer); }});
}

void ShowOffer(BattlePassPurchasePopup* popup, const Offer& offer)
{
    const auto confirm = [popup, offer] {
        // BuyGoods turns down a second tap only until the first purchase is answered.
        if (!offer.counting->IsPending())
            Confirm(popup, offer);
    };
    popup->SetCallback({popup, confirm});
    popup->SetRemainTime(offer.closeTime);
    const std::string price = ShopManager::PriceByType(offer.goods);
    if (offer.goods.IsInAppGoods())
        popup->SetPrice(price);
    else
        popup->SetCurrencyPrice(TableData::CurrencyTable::GetIcon(static_cast<int32_t>(offer.goods.priceType)), price);
}
} // namespace pass_purchase

void ShopManager::OpenPopupPassUpgrade(Then<> bought, Then<> ended, const BattlePassData& pass)
{
    const ShopGoodsProto* goods = TableData::ShopGoodsTable::Find(pass.ShopUpgradeIndex());
    if (!goods)
        return;
    const pass_purchase::Offer offer{*goods, pass.CloseTime, std::move(bought), std::move(ended), /*isUpgrade=*/true};
    OpenPopup(ClassOf<UIPopup_BattlePassUpgrade>(), [offer, pass](UIBase* element) {
        auto* popup = dynamic_cast<UIPopup_BattlePassUpgrade*>(element);
        if (!popup)
            return;
        popup->SetRewardList(pass.RewardGroup());
        popup->SetUpgradeBg(pass.UpgradeBg());
        pass_purchase::ShowOffer(popup, offer);
    });
}

void ShopManager::OpenPopupPassPoint(Then<> bought, Then<> ended, const BattlePassData& pass)
{
    const ShopGoodsProto* goods = TableData::ShopGoodsTable::Find(pass.ShopPointBuyIndex());
    if (!goods)
        return;
    const pass_purchase::Offer offer{*goods, pass.CloseTime, std::move(bought), std::move(ended)};
    OpenPopup(ClassOf<UIPopup_BattlePassPoint>(), [offer, pass](UIBase* element) {
        auto* popup = dynamic_cast<UIPopup_BattlePassPoint*>(element);
        if (!popup)
            return;
        popup->SetData(offer.goods.goodsValue01, pass.PassLevel, pass.PassExp, pass.PassNextExp);
        popup->SetBuyComplete(offer.goods.BuyComplete());
        popup->SetRemainBuyCount(offer.goods.PurchaseLimitString());
        pass_purchase::ShowOffer(popup, offer);
    });
}
