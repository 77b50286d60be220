#pragma once
#include "app/ui/Then.h"
#include "app/ui/TopMenuSubject.h"
#include "app/ui/UIBase.h"
#include "data/model/shop/ShopData.h"
#include "economy/shop/UIUnit_ShopGoods.h"

class UIUnit_RedDiaBuy;
class WebCall;

// One tab of the shop. While its shop is locked, it shows the time until that opens.
class UIUnit_ShopMenu : public UIBase {
public:
    // Leaves the tab switched off. `chosen` gets the shop's index whenever the tab is switched on.
    void SetData(const CorvaneShop::ShopData& shop, ToggleGroup* group, Then<int32_t> chosen);

    bool IsSameShopIndex(int32_t shopIndex) const { return m_shopIndex == shopIndex; }

    void SetToggle(bool isOn);

private:
    void OnChangeToggle(bool isOn);

    int32_t m_shopIndex = 0;
    Then<int32_t> m_onClickToggle;

    Child<Text> m_txtName;
    Child<SceneObject> m_objTimer;
    Child<Text> m_txtTime;
    Child<Toggle> m_toggle;
    FIELDS_OF(UIUnit_ShopMenu, UIBase, m_txtName, m_objTimer, m_txtTime, m_toggle)
    METHODS(UIUnit_ShopMenu, (OnChangeToggle, m_toggle))
};

// The shop: its tabs, and beside them one of two lists of goods or the red-dia panel.
class UIView_Shop : public UIBase, public TopMenuSubject {
public:
    using GoodsList = std::vector<UIUnit_ShopGoods::Entry>;

    // Takes away all tabs, and shows the legal notice of the account's country.
    void Initialize() override;
    bool EscapeEvent() override;

    int32_t TopMenuShopTab() const override { return ShopType; }

    void AddShopMenu(const CorvaneShop::ShopData& shop, Then<int32_t> chosen);

    // Switches the tab of that shop on or off, if there is one.
    void OnToggleShopMenu(int32_t shopIndex, bool isOn = true);

    // Shows the page for this type of shop, with a list scrolled to its start, and hides the others.
    void ShowPage(CorvaneShop::GoodsListType type);

    void HidePages() { ShowPage({}); }

    // The goods of the last tab fade out if the call for the next one takes long.
    void AwaitTab(const WebCall& call);

    // Fills the list of that type, which stays scrolled as it is.
    void SetGoodsList(CorvaneShop::GoodsListType type, GoodsList goods);

    UIUnit_RedDiaBuy* RedDiaPanel() const;

    // The index of the shop that is shown.
    int32_t ShopType = 0;

private:
    UIUnit_ShopMenu* GetShopMenuUnit();
    void OnClickJPLegal1();
    void OnClickJPLegal2();

    std::vector<Ref<UIUnit_ShopMenu>> m_cachedShopMenu;

    // The publisher's help site, which has the legal pages.
    std::string m_helpSite;

    Child<ToggleGroup> m_menuToggleGroup;
    Child<UIUnit_ShopMenu> m_menuTemplate;
    Child<ScrollGrid> m_singleGoods;
    Child<ScrollGrid> m_multipleGoods;
    Child<UIUnit_RedDiaBuy> m_redDiaBuy;
    Child<SceneObject> withdrawalOfSubscriptionObj;
    Child<SceneObject> m_objTW;
    Child<SceneObject> m_objJP;
    Child<SceneObject> m_objOther;
    FIELDS_OF(UIView_Shop, UIBase, m_helpSite, m_menuToggleGroup, m_menuTemplate, m_singleGoods, m_multipleGoods,
              m_redDiaBuy, withdrawalOfSubscriptionObj, m_objTW, m_objJP, m_objOther)
    METHODS(UIView_Shop, OnClickJPLegal1, OnClickJPLegal2)
};
