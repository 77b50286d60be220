#pragma once
// The components that hide what a country doesn't allow.
#include "app/ui/UIBase.h"

class UIUnit_CurrencyByType;
class UIUnit_InventoryTab;

// The moment at which a component does its work without being asked.
enum class AutoPlayType : int32_t { Never, OnCreated, OnEnabled, OnStarted };

// Hides some entries of a list, on demand or at the moment that its template names.
class InvisibleItemsUnit : public UIBase {
public:
    // Goes through the entries in order, and stops at the first that has no row in its table.
    virtual void SetInvisibleItems() {}

    void OnCreated() override;

    void OnEnabled() override { PlayAt(AutoPlayType::OnEnabled); }

    void OnStarted() override { PlayAt(AutoPlayType::OnStarted); }

private:
    void PlayAt(AutoPlayType moment);

    // An AutoPlayType.
    int32_t m_autoPlayType = 0;
    FIELDS_OF(InvisibleItemsUnit, UIBase, m_autoPlayType)
};

// Hides tabs of the inventory.
class UIUnit_InvisibleInventoryTabs : public InvisibleItemsUnit {
public:
    void SetInvisibleItems() override;

    void CheckInvisibleTabs() { SetInvisibleItems(); }

private:
    std::vector<Ref<UIUnit_InventoryTab>> m_inventoryTabs;
    FIELDS_OF(UIUnit_InvisibleInventoryTabs, InvisibleItemsUnit, m_inventoryTabs)
};

// Hides currencies.
class UIUnit_InvisibleCurrecyItems : public InvisibleItemsUnit {
public:
    void SetInvisibleItems() override;

private:
    std::vector<Ref<UIUnit_CurrencyByType>> m_currencyUnits;
    FIELDS_OF(UIUnit_InvisibleCurrecyItems, InvisibleItemsUnit, m_currencyUnits)
};
