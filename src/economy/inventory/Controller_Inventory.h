#pragma once
#include "app/scenes/ScreenController.h"
#include "economy/inventory/InventoryModel.h"

class UIView_Inventory;

// The screen of all that the player owns. It also upgrades jewels: three of one type and level make one of the next.
class Controller_Inventory : public ScreenController {
public:
    bool Enter(const SceneParam* argument) override;
    void OpenUI() override;
    bool LeaveMode() override;
    void Terminate() override;

    // Reads all lists from their managers, and shows the tab that the visit starts on.
    void ShowInventory();

private:
    void OnTabChosen(InventoryTabType tab);
    void RefreshItemTab();

    void OnChangedItemInventory(const ItemInventory::Items&) { RefreshItemTab(); }

    void OnItemsChanged(const std::vector<Equipment::Item>&);
    void OnUpdateControllerItem();
    void OnUpdateControllerBox();

    // These four fill a page from the model. That of the jewels also enters or leaves the upgrade mode.
    void OnControllerItemList();
    void OnControllerBoxList();
    void OnControllerJewelList(bool isUpgrade);
    void OnInventoryItemList();

    void OnClickBoxSlot(int64_t assetId);
    void OnClickJewelSlot(int64_t assetId);
    void OnClickItemSlot(const GameData::Item& item);

    bool CheckUseableMaterial(const GameData::ControllerJewelData& jewel) const;
    void OnReleaseJewelSlot();
    void OnJewelUpgrade();
    void SendControllerJewelUpgrade();

    InventoryModel m_model;
    Ref<UIView_Inventory> m_viewInventory;
};
