#pragma once
// The four pages of the inventory.
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "economy/controllers/Equipment.h"
#include "economy/inventory/ItemInventory.h"
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"

class CanvasUnit_CommonReward;
class UIUnit_ControllerJewelUpgrade;

// A grid that shows only full rows, or a note when there is nothing to list.
class InventoryPage : public UIBase {
public:
    // Gets the asset id of the controller, box or jewel that was tapped.
    Then<int64_t> onClickSlot;

protected:
    template <class Cell, class Record>
    void Fill(std::vector<Record> records, size_t columns, size_t rows);

    // Like Fill, and makes the cells report taps.
    template <class Cell, class Asset>
    void FillWithAssets(const std::vector<Asset>& assets, size_t columns, size_t rows);

    Child<ScrollGrid> m_unitScrollView;

private:
    void OnClickSlot(int32_t position);

    std::vector<int64_t> m_assetIds;

    Child<SceneObject> m_objEmpty;
    FIELDS_OF(InventoryPage, UIBase, m_unitScrollView, m_objEmpty)
    METHODS(InventoryPage, (OnClickSlot, m_unitScrollView))
};

// Lists the controllers.
class UIPage_ControllerItemList : public InventoryPage {
public:
    static constexpr size_t HORIZONTALCOUNT = 5;
    static constexpr size_t VERTICALCOUNT = 2;

    void SetControllerItemList(const std::vector<Equipment::Item>& items);

    FIELDS_OF(UIPage_ControllerItemList, InventoryPage)
};

// Lists the controller boxes.
class UIPage_ControllerBoxList : public InventoryPage {
public:
    static constexpr size_t HORIZONTALCOUNT = 5;
    static constexpr size_t VERTICALCOUNT = 2;

    void SetControllerBoxList(const std::vector<Equipment::Box>& boxes);

    FIELDS_OF(UIPage_ControllerBoxList, InventoryPage)
};

// Lists the loose jewels. In the upgrade mode the grid makes room for the materials below it.
class UIPage_ControllerJewelList : public InventoryPage {
public:
    static constexpr size_t HORIZONTALCOUNT = 7;
    static constexpr size_t VERTICALCOUNT = 3;

    void SetCallback(Then<bool> switchMode, Then<> upgrade, Then<> releaseMaterial);
    void SetControllerJwewlList(const std::vector<Equipment::Jewel>& jewels, bool isUpgrade);
    void SetControllerJewelUpgrade(JewelType type, int32_t level);

private:
    void ChangeMode(bool isUpgrade);

    void OnClickUpgradeMode() { onjewelUpgradeState(true); }

    void OnClickLeaveUpgradeMode() { onjewelUpgradeState(false); }

    void OnClickUpgrade() { onJewelUpgrade(); }

    Then<bool> onjewelUpgradeState;
    Then<> onJewelUpgrade;

    // The grid's height in each mode, in canvas units.
    float UpgradeHeight = 360;
    float BasicHeight = 525;

    Child<UIUnit_ControllerJewelUpgrade> m_unitJewelUpgrade;
    Child<Button> m_objUpgradeModeBtn;
    FIELDS_OF(UIPage_ControllerJewelList, InventoryPage, UpgradeHeight, BasicHeight, m_unitJewelUpgrade,
              m_objUpgradeModeBtn)
    METHODS(UIPage_ControllerJewelList, (OnClickUpgradeMode, m_objUpgradeModeBtn), OnClickLeaveUpgradeMode,
            OnClickUpgrade)
};

// One of the other items, with its count.
class UIUnit_ItemSlot : public GridCell {
public:
    // Null shows an empty place.
    void UpdateContent(const std::shared_ptr<GameData::Item>& item);

private:
    Child<CanvasUnit_CommonReward> m_unitCommonReward;
    Child<Text> m_txtName;
    FIELDS_OF(UIUnit_ItemSlot, GridCell, m_unitCommonReward, m_txtName)
};

// Lists the items of the types that its template names.
class UIPage_InventoryItemList : public InventoryPage {
public:
    void SetControllerItemList(const ItemInventory::Items& items, Then<const GameData::Item&> clicked);

    // The cells call this.
    Then<const GameData::Item&> onClickItem;

    std::vector<ItemType> ItemTypes; // what the page lists
    int32_t horizontalCount = 5;     // cells of a line
    int32_t verticalCount = 2;       // lines that fill the view; empty cells stand in for missing items
    FIELDS_OF(UIPage_InventoryItemList, InventoryPage, ItemTypes, horizontalCount, verticalCount)
};
