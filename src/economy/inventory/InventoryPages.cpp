#include "economy/inventory/InventoryPages.h"

#include "app/widgets/PadToFullRows.h"
#include "data/model/equipment/ControllerBoxData.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "data/model/goods/Item.h"
#include "economy/controllers/EquipmentSlots.h"
#include "economy/jewels/JewelUpgrade.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

REGISTER(UIPage_ControllerItemList);
REGISTER(UIPage_ControllerBoxList);
REGISTER(UIPage_ControllerJewelList);
REGISTER(UIUnit_ItemSlot);
REGISTER(UIPage_InventoryItemList);

template <class Cell, class Record>
void InventoryPage::Fill(std::vector<Record> records, size_t columns, size_t rows)
{
    m_objEmpty->SetActive(records.empty());
    m_unitScrollView->object->SetActive(!records.empty());
    if (records.empty())
        return;
    PadToFullRows(records, columns, rows);
    m_unitScrollView->SetContents<Cell>(std::move(records));
}

template <class Cell, class Asset>
void InventoryPage::FillWithAssets(const std::vector<Asset>& assets, size_t columns, size_t rows)
{
    m_assetIds.clear();
    for (const Asset& asset : assets)
        m_assetIds.push_back(asset->AssetID());
    Fill<Cell>(assets, columns, rows);
}

void InventoryPage::OnClickSlot(int32_t position)
{
    if (position < std::ssize(m_assetIds))
        onClickSlot(m_assetIds[position]);
}

void UIPage_ControllerItemList::SetControllerItemList(const std::vector<Equipment::Item>& items)
{
    FillWithAssets<UIUnit_ControllerItemSlot>(items, HORIZONTALCOUNT, VERTICALCOUNT);
}

void UIPage_ControllerBoxList::SetControllerBoxList(const std::vector<Equipment::Box>& boxes)
{
    FillWithAssets<UIUnit_ControllerBoxSlot>(boxes, HORIZONTALCOUNT, VERTICALCOUNT);
}

void UIPage_ControllerJewelList::SetCallback(Then<bool> switchMode, Then<> upgrade, Then<> releaseMaterial)
{
    onjewelUpgradeState = std::move(switchMode);
    onJewelUpgrade = std::move(upgrade);
    m_unitJewelUpgrade->SetCallback(std::move(releaseMaterial));
}

void UIPage_ControllerJewelList::SetControllerJwewlList(const std::vector<Equipment::Jewel>& jewels, bool isUpgrade)
{
    FillWithAssets<UIUnit_ControllerJewelSlot>(jewels, HORIZONTALCOUNT, VERTICALCOUNT);
    ChangeMode(isUpgrade);
    if (jewels.empty())
        m_objUpgradeModeBtn->object->SetActive(false);
}

void UIPage_ControllerJewelList::SetControllerJewelUpgrade(JewelType type, int32_t level)
{
    m_unitJewelUpgrade->SetData(type, level);
}

void UIPage_ControllerJewelList::ChangeMode(bool isUpgrade)
{
    m_unitScrollView->object->Get<RectTransform>()->SetHeight(isUpgrade ? UpgradeHeight : BasicHeight);
    m_objUpgradeModeBtn->object->SetActive(!isUpgrade);
    m_unitJewelUpgrade->SetActive(isUpgrade);
}

void UIUnit_ItemSlot::UpdateContent(const std::shared_ptr<GameData::Item>& item)
{
    m_unitCommonReward->SetActive(item != nullptr);
    m_unitCommonReward->SetData(item.get());
    m_txtName->text = item ? item->ItemName() : "";
    if (const auto page = object->FindAbove<UIPage_InventoryItemList>())
        m_unitCommonReward->SetClickCallback(page->onClickItem);
}

void UIPage_InventoryItemList::SetControllerItemList(const ItemInventory::Items& items,
                                                     Then<const GameData::Item&> clicked)
{
    onClickItem = std::move(clicked);
    Fill<UIUnit_ItemSlot>(items, horizontalCount, verticalCount);
}
