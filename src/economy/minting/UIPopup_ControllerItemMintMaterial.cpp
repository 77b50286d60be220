#include "economy/minting/UIPopup_ControllerItemMintMaterial.h"

#include "app/popups/Notice.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerItemData.h"
#include "economy/controllers/AssetList.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/EquipmentSlots.h"
#include "economy/controllers/UIPopup_ControllerItemRepair.h"
#include "economy/controllers/UIUnit_ControllerItem.h"
#include "economy/controllers/UIUnit_ControllerItemInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollGrid.h"

REGISTER(UIPopup_ControllerItemMintMaterial, "P_ControllerItemMintMaterial_canvas");

void UIPopup_ControllerItemMintMaterial::SetData(Task task)
{
    m_task = std::move(task);
    SetMaterialList(m_task.selectID);
}

void UIPopup_ControllerItemMintMaterial::SetMaterialList(int64_t selectID)
{
    m_materialList.clear();
    m_selectItemData = nullptr;
    for (const Equipment::Item& item : ControllerItemManager::Instance()->GetControllerItemDatas()) {
        if (item->AssetID() == m_task.targetID || !item->IsMintMaterial())
            continue;
        item->SetHideEquipUI(item->IsEquip());
        item->SetMaterial(true);
        item->SetDim(!item->IsFullDurability());
        if (item->AssetID() == selectID && item->IsFullDurability())
            m_selectItemData = item;
        m_materialList.push_back(item);
    }
    if (!m_materialList.empty())
        return Choose(m_selectItemData);
    Close();
    Notice("System.Corvane.Controller.PopUp.Desc.MintControllerSelect.02.Name");
}

void UIPopup_ControllerItemMintMaterial::OnSelectMaterialSlot(int32_t entry)
{
    const Equipment::Item item = m_materialList.at(entry);
    if (item->IsFullDurability())
        Choose(item);
    else
        OfferRepair(item);
}

void UIPopup_ControllerItemMintMaterial::Choose(const Equipment::Item& item)
{
    for (const Equipment::Item& candidate : m_materialList)
        candidate->SetSelect(candidate == item);
    m_selectItemData = item;
    m_objBtnCover->SetActive(!item);
    m_unitItemInfo->SetData(item);
    m_unitControllerItem->SetData(item);
    m_unitScrollView->SetContents<UIUnit_ControllerItemSlot>(m_materialList);
}

void UIPopup_ControllerItemMintMaterial::OfferRepair(const Equipment::Item& item)
{
    const Then<> repaired{this, [this, assetId = item->AssetID()] { OnRepaired(assetId); }};
    const Then<> repair{this, [=] { UIPopup_ControllerItemRepair::Open(repaired, item); }};
    UIManager::Instance->ShowSystemMsg(FormatTag("System.Corvane.Controller.PopUp.NeedRepair.Title.Name"),
                                       FormatTag("System.Corvane.Controller.PopUp.NeedRepair.Desc.Name"),
                                       SystemMsgType::Type_OkCancel, repair, {});
}

void UIPopup_ControllerItemMintMaterial::OnRepaired(int64_t assetId)
{
    SetMaterialList(assetId);
    const Equipment::Item item = AssetList::Find(m_materialList, assetId);
    if (item && !item->IsFullDurability())
        OfferRepair(item);
}

void UIPopup_ControllerItemMintMaterial::OnSelectMaterial()
{
    if (!m_selectItemData)
        return;
    m_task.chosen(m_selectItemData->AssetID());
    Close();
}
