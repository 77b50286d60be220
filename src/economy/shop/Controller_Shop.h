#pragma once
#include "app/scenes/ScreenController.h"
#include "data/model/shop/Model_Shop.h"
#include "net/web/WebCall.h"

#include <optional>

class UIView_Shop;
struct RedDiaStorage;

// The shop screen: a tab for each open shop, which lists goods or sells red dia. Enter it through
// ShopManager::OpenShopView.
class Controller_Shop : public ScreenController {
public:
    static constexpr int32_t SHOP_HELPINDEX = 10008;
    static constexpr int32_t BLACKDIAEXCHANGE_HELPINDEX = 10012;

    struct Param : SceneParam {
        explicit Param(int32_t shopIndex) : SelectedShopIndex(shopIndex) {}

        int32_t SelectedShopIndex;
    };

    bool Enter(const SceneParam* argument) override;
    void OpenUI() override;
    void HandleMessage(const Telegram& telegram) override;

private:
    // An amount of red dia with its price in dia.
    struct RedDiaOrder {
        int32_t count = 0;
        core::Decimal cost;
    };

    const CorvaneShop::ShopData* FindTab(int32_t shopIndex) const;
    void ChangeTab(int32_t shopIndex);
    void OnPrevShopTab();
    void OnClickShopTab(int32_t shopIndex);
    void ChangeShopTab(int32_t shopIndex);
    void InitShopGoodsList(int32_t shopIndex);
    void RefreshShopGoods(int32_t shopIndex);
    void OnGoodsBuy(int32_t shopGoodsIndex);
    void OnGoodsBought(int32_t shopGoodsIndex);

    // --- Red dia ---

    void OpenRedDiaPanel();
    void TellRedDiaIsClosed(DateTime opening);
    bool IsRedDiaOnSale() const;
    void OnRedDiaBuyInfo();
    void OnRedDiaBuyInfoRefresh();

    // Returns false when the window is closed, and has then told the player.
    bool ShowRedDiaStorage(const std::optional<RedDiaStorage>& reported);

    void SetRedDiaCount(int64_t count);

    void SetRedDiaCountAmount(int32_t typed) { SetRedDiaCount(typed); }

    void OnRedDiaExchange();
    void SendRedDiaBuy(RedDiaOrder order);
    void RecvRedDiaBuy(RedDiaOrder order);

    std::optional<Model_Shop> m_model;
    Ref<UIView_Shop> m_view;
    WebCall m_redDiaPurchase;

    // The last request about red dia was refused. The panel doesn't refresh itself until one succeeds.
    bool causedError = false;
};
