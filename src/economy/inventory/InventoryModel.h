#pragma once
#include "economy/controllers/Equipment.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/inventory/SceneLobby_Inventory.h"

#include <array>
#include <map>

// The four lists of the inventory screen, in the order of the managers that own them, and the choice of the jewels
// that an upgrade uses up.
class InventoryModel {
public:
    static constexpr size_t JewelMaterialCount = 3;

    using MaterialIds = std::array<int64_t, JewelMaterialCount>;

    InventoryModel() = default;

    explicit InventoryModel(const SceneLobby_Inventory::InventoryParam& param) : TabIndex(param.Tab) {}

    // These four read their list anew. Jewels that sit in a socket and items with a count of 0 are left out.
    void SetControllerItemDatas();
    void SetControllerBoxDatas();
    void SetControllerJewelDatas();
    void RefreshItems();

    // Removes the items of all other types.
    void ApplyInventoryItemsByType(const std::vector<ItemType>& types);

    const std::vector<Equipment::Item>& GetControllerItemDatas() const { return m_controllerItemDatas; }

    const std::vector<Equipment::Box>& GetControllerBoxDatas() const { return m_controllerBoxDatas; }

    const std::vector<Equipment::Jewel>& GetControllerJewelDatas() const { return m_controllerJewelDatas; }

    const ItemInventory::Items& GetInventoryItemDatas() const { return m_inventoryItemDatas; }

    // These two return null for an unknown id.
    Equipment::Box GetSelectBoxData(int64_t assetId) const;
    Equipment::Jewel GetSelectJewelData(int64_t assetId) const;

    // A change of the mode clears the material.
    void ChangeControllerJewelUpgradeState(bool isUpgrade);

    // Groups the jewels that can be upgraded by type and level, and dims all others.
    void CheckMaterialControllerJewel();

    // Chooses the first three jewels of this one's group. Does nothing for a jewel that is in no group.
    void SetJewelMaterialAssetId(const Equipment::Jewel& jewel);

    void ClearJewelMaterialAssetId();

    const MaterialIds& GetJewelMaterialAssetId() const { return m_jewelMaterialAssetId; }

    bool GetSelectMaterial() const { return m_controllerJeweMateral != nullptr; }

    // Without a material these return the first type, the level 0 and an empty path.
    JewelType GetMaterialJewelType() const;
    int32_t GetMaterialJewelLevel() const;
    std::string GetMaterialJewelPath() const;

    // Returns null for an unknown id. Nothing calls this yet.
    Equipment::Item GetSelectItemData(int64_t assetId) const;

    // The tab to start on: an InventoryTabType, or else a position among the visible tabs.
    int32_t TabIndex = 0;

    bool JewelUpgradeMode = false;

private:
    void InitControllerJewel();
    void DimAllJewels();

    std::vector<Equipment::Item> m_controllerItemDatas;
    std::vector<Equipment::Box> m_controllerBoxDatas;
    std::vector<Equipment::Jewel> m_controllerJewelDatas;
    ItemInventory::Items m_inventoryItemDatas;

    // The groups of materials, by the index of their row in JewelLevelTable.
    std::map<int32_t, std::vector<Equipment::Jewel>> m_dicControllerJewel;

    MaterialIds m_jewelMaterialAssetId{};
    Equipment::Jewel m_controllerJeweMateral;
};
