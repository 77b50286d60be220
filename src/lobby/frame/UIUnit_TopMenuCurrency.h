#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "engine/scene/Child.h"

class UIUnit_CurrencyByType;
class UIUnit_CurrencyItem;
struct TopMenuSubject;

// The balances in the top menu. Which of them show depends on the view on top.
class UIUnit_TopMenuCurrency : public UIBase {
public:
    // The item that the levels of account jewels cost. AccountJewelCostTable names it too.
    static constexpr int32_t AccountJewelItemIndex = 100;

    void ChangeCurrency();

private:
    static std::vector<CurrencyType> CurrenciesOf(eUIType view, const TopMenuSubject* subject);
    void ShowItemOf(eUIType view, const TopMenuSubject* subject);

    std::vector<Ref<UIUnit_CurrencyByType>> m_units;
    Child<UIUnit_CurrencyItem> m_unitItem;

    // The action points and the region, which only the lobby shows.
    Child<SceneObject> m_objLobbyInfo;

    FIELDS_OF(UIUnit_TopMenuCurrency, UIBase, m_units, m_unitItem, m_objLobbyInfo)
};

// The panel that lists all balances. The one that the player taps is the one that the top menu shows by default.
class UIUnit_ChangeCurrency : public UIBase {
public:
    void OnCreated() override;

private:
    void OnChangeType(CurrencyType type);

    Ref<UIUnit_TopMenuCurrency> m_display;
    std::vector<Ref<UIUnit_CurrencyByType>> m_units;
    FIELDS_OF(UIUnit_ChangeCurrency, UIBase, m_display, m_units)
};
