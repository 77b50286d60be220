#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "core/ids/goods.h"
#include "engine/ui/Toggle.h"

// One tab of the inventory.
class UIUnit_InventoryTab : public UIBase {
public:
    // Shows the tab only when InventoryTabTable has a row in use for it.
    void Initialize() override;

    InventoryTabType TabType() const { return m_tabType; }

    // Tells whether the table has the tab and the player's country doesn't hide it.
    bool IsOffered() const;

    void SetToggle(bool on) { m_toggle->Set(on); }

    bool ToggleIsOn() const { return m_toggle->Current(); }

private:
    bool IsUsed() const;

    InventoryTabType m_tabType = InventoryTabType::None;
    Ref<Toggle> m_toggle;
    FIELDS_OF(UIUnit_InventoryTab, UIBase, m_tabType, m_toggle)
};
