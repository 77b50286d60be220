#include "lobby/frame/UIUnit_TopMenuCurrency.h"

#include "app/scenes/SceneManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/ui/TopMenuSubject.h"
#include "app/ui/UIManager.h"
#include "core/ids/goods.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "economy/currency/CurrencyUnits.h"

REGISTER(UIUnit_TopMenuCurrency);
REGISTER(UIUnit_ChangeCurrency);

static bool ShowsAFighter(eUIType view)
{
    return view == eUIType::V_FighterInfo_canvas || view == eUIType::V_FighterMastery_canvas ||
           view == eUIType::V_FighterMasteryBoard_canvas;
}

static std::vector<CurrencyType> CurrenciesOfShopTab(int32_t tab)
{
    switch (tab) {
    case TopMenuSubject::DiaTab: return {CurrencyType::DIA};
    case TopMenuSubject::BlackDiaTab: return {CurrencyType::FM, CurrencyType::BLACK_DIA};
    case TopMenuSubject::RedDiaTab: return {CurrencyType::DIA, CurrencyType::RED_DIA};
    default: return {LocalPrefsManager::GetTopMenuCurrencyType()};
    }
}

std::vector<CurrencyType> UIUnit_TopMenuCurrency::CurrenciesOf(eUIType view, const TopMenuSubject* subject)
{
    if (ShowsAFighter(view) || view == eUIType::V_AccountJewel_canvas)
        return {CurrencyType::FM, CurrencyType::RED_DIA};
    switch (view) {
    case eUIType::V_Shop_canvas:
        if (!subject)
            return {};
        return CurrenciesOfShopTab(subject->TopMenuShopTab());
    case eUIType::V_ControllerItem_canvas:
    case eUIType::V_ControllerItemInfo_canvas:
    case eUIType::V_ControllerItemMint_canvas:
    case eUIType::V_TokenExchange_canvas:
    case eUIType::V_BlackDiaExchange_canvas: return {CurrencyType::FM, CurrencyType::BLACK_DIA};
    case eUIType::V_Inventory_canvas: return {CurrencyType::FM};
    case eUIType::V_Gacha_canvas: return {CurrencyType::DIA};
    default: return {LocalPrefsManager::GetTopMenuCurrencyType()};
    }
}

void UIUnit_TopMenuCurrency::ShowItemOf(eUIType view, const TopMenuSubject* subject)
{
    const bool showsMastery = ShowsAFighter(view) && subject;
    m_unitItem->SetActive(showsMastery || view == eUIType::V_AccountJewel_canvas);
    if (showsMastery)
        m_unitItem->SetMasteryData(subject->TopMenuFighterIndex());
    else if (m_unitItem->isActive())
        m_unitItem->SetData(AccountJewelItemIndex);
}

void UIUnit_TopMenuCurrency::ChangeCurrency()
{
    const eUIType view = UIManager::Instance->GetCurrentStackedUI();
    const UIBase* element = UIManager::Instance->FindComponent<UIBase>(view);
    const auto* subject = dynamic_cast<const TopMenuSubject*>(element);

    const std::vector<CurrencyType> shown = CurrenciesOf(view, subject);
    for (const Ref<UIUnit_CurrencyByType>& unit : m_units)
        unit->SetActive(std::ranges::count(shown, unit->Type()) > 0);
    ShowItemOf(view, subject);
    m_objLobbyInfo->SetActive(SceneManager::IsCurrentScene(SceneType::Lobby));
}

void UIUnit_ChangeCurrency::OnCreated()
{
    UIBase::OnCreated();
    for (const Ref<UIUnit_CurrencyByType>& unit : m_units) {
        unit->SetCallback([this](CurrencyType type) { OnChangeType(type); });
        unit->SetCheckBox(LocalPrefsManager::GetTopMenuCurrencyType());
    }
}

void UIUnit_ChangeCurrency::OnChangeType(CurrencyType type)
{
    LocalPrefsManager::SetTopMenuCurrencyType(type);
    m_display->ChangeCurrency();
    for (const Ref<UIUnit_CurrencyByType>& unit : m_units)
        unit->SetCheckBox(type);
}
