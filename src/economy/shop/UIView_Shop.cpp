#include "economy/shop/UIView_Shop.h"

#include "app/ui/UIManager.h"
#include "economy/shop/ShopCountdown.h"
#include "economy/shop/UIUnit_RedDiaBuy.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "net/web/GameSession.h"
#include "net/web/OutdatedContent.h"
#include "sdk/views/ExternalViews.h"

REGISTER(UIUnit_ShopMenu);
REGISTER(UIView_Shop, "V_Shop_canvas");

void UIUnit_ShopMenu::SetData(const CorvaneShop::ShopData& shop, ToggleGroup* group, Then<int32_t> chosen)
{
    m_shopIndex = shop.Index;
    m_onClickToggle = std::move(chosen);
    m_txtName->text = shop.Name;
    m_toggle->group = group;
    m_toggle->SetQuietly(false);
    m_objTimer->SetActive(true);
    StartShopCountdown(m_txtTime, shop.RefreshTime, {this, [this] { m_objTimer->SetActive(false); }});
}

void UIUnit_ShopMenu::SetToggle(bool isOn)
{
    m_toggle->Set(isOn);
}

void UIUnit_ShopMenu::OnChangeToggle(bool isOn)
{
    if (isOn)
        m_onClickToggle(m_shopIndex);
}

void UIView_Shop::Initialize()
{
    UIBase::Initialize();
    for (UIUnit_ShopMenu* tab : m_cachedShopMenu)
        tab->SetActive(false);
    HidePages();

    const bool isJapan = GameSession::JoinedCountryCodeIsJapan();
    const bool isTaiwan = GameSession::JoinedCountryCodeIsTaiwan();
    m_objJP->SetActive(isJapan);
    m_objTW->SetActive(isTaiwan);
    m_objOther->SetActive(!isJapan && !isTaiwan);
}

bool UIView_Shop::EscapeEvent()
{
    UIManager::Instance->ChangeUI();
    return true;
}

UIUnit_ShopMenu* UIView_Shop::GetShopMenuUnit()
{
    for (UIUnit_ShopMenu* tab : m_cachedShopMenu)
        if (!tab->isActive())
            return tab;
    SceneObject* copy = Instantiate(m_menuTemplate->object, m_menuToggleGroup->transform);
    return m_cachedShopMenu.emplace_back(copy->Get<UIUnit_ShopMenu>());
}

void UIView_Shop::AddShopMenu(const CorvaneShop::ShopData& shop, Then<int32_t> chosen)
{
    UIUnit_ShopMenu* tab = GetShopMenuUnit();
    tab->SetActive(true);
    tab->SetData(shop, m_menuToggleGroup, std::move(chosen));
}

void UIView_Shop::OnToggleShopMenu(int32_t shopIndex, bool isOn)
{
    for (UIUnit_ShopMenu* tab : m_cachedShopMenu)
        if (tab->isActive() && tab->IsSameShopIndex(shopIndex))
            return tab->SetToggle(isOn);
}

void UIView_Shop::ShowPage(CorvaneShop::GoodsListType type)
{
    const bool isSingle = type == CorvaneShop::GoodsListType::SINGLE;
    const bool isMultiple = type == CorvaneShop::GoodsListType::MULTIPLE;
    m_singleGoods->object->SetActive(isSingle);
    m_multipleGoods->object->SetActive(isMultiple);
    m_redDiaBuy->SetActive(type == CorvaneShop::GoodsListType::REDDIA_STORAGE);
    withdrawalOfSubscriptionObj->SetActive(isSingle || isMultiple);
    if (isSingle)
        m_singleGoods->JumpTo(0);
    if (isMultiple)
        m_multipleGoods->JumpTo(0);
}

void UIView_Shop::AwaitTab(const WebCall& call)
{
    OutdatedContent::FadeDuring(call, {m_singleGoods->object, m_multipleGoods->object, m_redDiaBuy->object});
}

void UIView_Shop::SetGoodsList(CorvaneShop::GoodsListType type, GoodsList goods)
{
    if (type == CorvaneShop::GoodsListType::SINGLE)
        m_singleGoods->SetContents<UIUnit_ShopGoods>(std::move(goods));
    else if (type == CorvaneShop::GoodsListType::MULTIPLE)
        m_multipleGoods->SetContents<UIUnit_ShopGoods_Multiple>(std::move(goods));
}

UIUnit_RedDiaBuy* UIView_Shop::RedDiaPanel() const
{
    return m_redDiaBuy;
}

static void OpenLegalPage(const std::string& site, const std::string& page)
{
    Ombrine::ExternalViews::CommonWebView(
        site + "/terms/legal_policies_" + page + "?locale=" + page + "&lcLocale=" + page, {}, AskedBy::Player);
}

void UIView_Shop::OnClickJPLegal1()
{
    OpenLegalPage(m_helpSite, "ja_legal01");
}

void UIView_Shop::OnClickJPLegal2()
{
    OpenLegalPage(m_helpSite, "ja_legal02");
}
