#include "economy/inventory/InventoryModel.h"

#include "data/model/account/MyInfo.h"
#include "data/model/equipment/ControllerBoxData.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "data/model/goods/Item.h"
#include "data/model/rewards/LimitItemContainer.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "economy/controllers/AssetList.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/jewels/ControllerJewelManager.h"

void InventoryModel::SetControllerItemDatas()
{
    m_controllerItemDatas = ControllerItemManager::Instance()->GetControllerItemDatas();
}

void InventoryModel::SetControllerBoxDatas()
{
    m_controllerBoxDatas = ControllerBoxManager::Instance()->GetControllerBoxDatas();
}

void InventoryModel::SetControllerJewelDatas()
{
    m_controllerJewelDatas = ControllerJewelManager::Instance()->GetCloneControllerJewelDatas();
}

void InventoryModel::RefreshItems()
{
    m_inventoryItemDatas.clear();
    for (const auto& item : MyInfo::ItemInventory()->ItemList())
        if (item->ItemCount() != 0)
            m_inventoryItemDatas.push_back(item);
}

void InventoryModel::ApplyInventoryItemsByType(const std::vector<ItemType>& types)
{
    std::erase_if(m_inventoryItemDatas,
                  [&](const auto& item) { return std::ranges::count(types, item->ItemType()) == 0; });
}

Equipment::Box InventoryModel::GetSelectBoxData(int64_t assetId) const
{
    return AssetList::Find(m_controllerBoxDatas, assetId);
}

Equipment::Jewel InventoryModel::GetSelectJewelData(int64_t assetId) const
{
    return AssetList::Find(m_controllerJewelDatas, assetId);
}

void InventoryModel::ChangeControllerJewelUpgradeState(bool isUpgrade)
{
    if (isUpgrade == JewelUpgradeMode)
        return;
    ClearJewelMaterialAssetId();
    JewelUpgradeMode = isUpgrade;
    if (isUpgrade)
        CheckMaterialControllerJewel();
    else
        InitControllerJewel();
}

void InventoryModel::CheckMaterialControllerJewel()
{
    m_dicControllerJewel.clear();
    for (const Equipment::Jewel& jewel : m_controllerJewelDatas)
        if (jewel->IsUnSealed && !jewel->IsMaxLevel())
            m_dicControllerJewel[jewel->GetJewelLevelIndex()].push_back(jewel);
    std::erase_if(m_dicControllerJewel, [](const auto& group) { return group.second.size() < JewelMaterialCount; });

    DimAllJewels();
    for (const auto& [levelIndex, group] : m_dicControllerJewel) {
        for (const Equipment::Jewel& jewel : group) {
            jewel->SetSelect(false);
            jewel->SetDim(false);
        }
    }
}

void InventoryModel::SetJewelMaterialAssetId(const Equipment::Jewel& jewel)
{
    const auto group = m_dicControllerJewel.find(jewel->GetJewelLevelIndex());
    if (group == m_dicControllerJewel.end() || std::ranges::count(group->second, jewel) == 0)
        return;
    m_controllerJeweMateral = jewel;
    DimAllJewels();
    for (size_t place = 0; place < JewelMaterialCount; ++place) {
        GameData::ControllerJewelData& material = *group->second[place];
        m_jewelMaterialAssetId[place] = material.AssetID();
        material.SetSelect(true);
        material.SetDim(false);
    }
}

void InventoryModel::ClearJewelMaterialAssetId()
{
    m_controllerJeweMateral = nullptr;
    m_jewelMaterialAssetId = {};
}

JewelType InventoryModel::GetMaterialJewelType() const
{
    return m_controllerJeweMateral ? m_controllerJeweMateral->GetJewelType() : JewelType{1};
}

int32_t InventoryModel::GetMaterialJewelLevel() const
{
    return m_controllerJeweMateral ? m_controllerJeweMateral->Level() : 0;
}

std::string InventoryModel::GetMaterialJewelPath() const
{
    return m_controllerJeweMateral ? m_controllerJeweMateral->GetThumbnailPath() : "";
}

void InventoryModel::InitControllerJewel()
{
    for (const Equipment::Jewel& jewel : m_controllerJewelDatas) {
        jewel->SetSelect(false);
        jewel->SetDim(false);
    }
}

void InventoryModel::DimAllJewels()
{
    for (const Equipment::Jewel& jewel : m_controllerJewelDatas)
        jewel->SetDim(true);
}

// --- Nothing calls these yet ---

Equipment::Item InventoryModel::GetSelectItemData(int64_t assetId) const
{
    return AssetList::Find(m_controllerItemDatas, assetId);
}
