#include "economy/inventory/Controller_Inventory.h"

#include "app/popups/Notice.h"
#include "core/ids/goods.h"
#include "core/ids/lobby.h"
#include "data/model/account/MyInfo.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "data/tables/items/JewelLevelTable.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "economy/boxes/UIPopup_ControllerBox.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/SceneLobby_ControllerItemInfo.h"
#include "economy/inventory/UIPopup_UseItemInfo.h"
#include "economy/inventory/UIView_Inventory.h"
#include "economy/jewels/JewelUpgrade.h"
#include "economy/jewels/UIPopup_ControllerJewelInfo.h"
#include "lobby/frame/NewMarkManager.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ControllerCalls.h"
#include "net/web/calls/ItemCalls.h"

bool Controller_Inventory::Enter(const SceneParam* argument)
{
    const auto* param = dynamic_cast<const SceneLobby_Inventory::InventoryParam*>(argument);
    if (!param)
        return false;
    m_model = InventoryModel(*param);
    MyInfo::ItemInventory()->RegistChangedItemListener({this, &Controller_Inventory::OnChangedItemInventory});
    ControllerBoxManager::Instance()->SetAction({this, [this] { OnUpdateControllerBox(); }});
    return true;
}

void Controller_Inventory::OpenUI()
{
    m_viewInventory = OpenView<UIView_Inventory>();
    if (!m_viewInventory)
        return;
    UIView_Inventory& view = *m_viewInventory;
    view.SetCallback({this, [this] { RefreshItemTab(); }}, {this, [this](InventoryTabType tab) { OnTabChosen(tab); }});
    view.ControllerPage().onClickSlot = {this, SceneLobby_ControllerItemInfo::Open};
    view.BoxPage().onClickSlot = {this, [this](int64_t assetId) { OnClickBoxSlot(assetId); }};
    view.JewelPage().onClickSlot = {this, [this](int64_t assetId) { OnClickJewelSlot(assetId); }};
    view.JewelPage().SetCallback({this, [this](bool isUpgrade) { OnControllerJewelList(isUpgrade); }},
                                 {this, [this] { OnJewelUpgrade(); }}, {this, [this] { OnReleaseJewelSlot(); }});
    ControllerItemManager::Instance()->SetActionLevelUpEnd({this, [this] { OnUpdateControllerItem(); }});

    // After a lost reply all lists come anew, the controllers last.
    ControllerItemManager::Instance()->SetActionItemDataChanged({this, &Controller_Inventory::OnItemsChanged});
    NetworkManager::WEB<ItemCalls>()->SendItemInventory(/*goodsType=*/0, {this, [this] { ShowInventory(); }});
}

bool Controller_Inventory::LeaveMode()
{
    if (!m_model.JewelUpgradeMode)
        return false;
    OnControllerJewelList(/*isUpgrade=*/false);
    return true;
}

void Controller_Inventory::Terminate()
{
    MyInfo::ItemInventory()->RemoveChangedItemListener({this, &Controller_Inventory::OnChangedItemInventory});
    ControllerBoxManager::Instance()->SetAction({});
}

void Controller_Inventory::ShowInventory()
{
    m_model.SetControllerItemDatas();
    m_model.SetControllerBoxDatas();
    m_model.SetControllerJewelDatas();
    if (!m_viewInventory)
        return;
    m_viewInventory->InitTabToggle();
    m_viewInventory->ChangeToggle(m_model.TabIndex);
}

void Controller_Inventory::OnTabChosen(InventoryTabType tab)
{
    // An upgrade mode that went on behind another page would swallow the back key.
    m_model.ChangeControllerJewelUpgradeState(false);
    switch (tab) {
    case InventoryTabType::ControllerItem: return OnControllerItemList();
    case InventoryTabType::ControllerBox: return OnControllerBoxList();
    case InventoryTabType::ControllerJewel: return OnControllerJewelList(/*isUpgrade=*/false);
    case InventoryTabType::ETCItem: return OnInventoryItemList();
    case InventoryTabType::None: return;
    }
}

void Controller_Inventory::RefreshItemTab()
{
    if (m_viewInventory && m_viewInventory->FindActiveTabType() == InventoryTabType::ETCItem)
        OnInventoryItemList();
}

void Controller_Inventory::OnItemsChanged(const std::vector<Equipment::Item>&)
{
    m_model.SetControllerItemDatas();
    m_model.SetControllerBoxDatas();
    if (!m_model.JewelUpgradeMode)
        m_model.SetControllerJewelDatas();
}

void Controller_Inventory::OnUpdateControllerItem()
{
    m_model.SetControllerItemDatas();
    OnControllerItemList();
}

void Controller_Inventory::OnUpdateControllerBox()
{
    m_model.SetControllerItemDatas();
    m_model.SetControllerBoxDatas();
    OnControllerBoxList();
}

void Controller_Inventory::OnControllerItemList()
{
    if (!m_viewInventory)
        return;
    m_viewInventory->ControllerPage().SetControllerItemList(m_model.GetControllerItemDatas());
    NewMarkManager::Instance()->Register(NewMarkUIType::ControllerItem, false);
}

void Controller_Inventory::OnControllerBoxList()
{
    if (!m_viewInventory)
        return;
    m_viewInventory->BoxPage().SetControllerBoxList(m_model.GetControllerBoxDatas());
    NewMarkManager::Instance()->Register(NewMarkUIType::ControllerBox, false);
}

void Controller_Inventory::OnControllerJewelList(bool isUpgrade)
{
    if (!m_viewInventory || (isUpgrade && !Equipment::CheckNotMatching()))
        return;
    m_model.ChangeControllerJewelUpgradeState(isUpgrade);
    UIPage_ControllerJewelList& page = m_viewInventory->JewelPage();
    page.SetControllerJwewlList(m_model.GetControllerJewelDatas(), isUpgrade);
    if (isUpgrade)
        page.SetControllerJewelUpgrade(m_model.GetMaterialJewelType(), m_model.GetMaterialJewelLevel());
    NewMarkManager::Instance()->Register(NewMarkUIType::ControllerJewel, false);
}

void Controller_Inventory::OnInventoryItemList()
{
    UIPage_InventoryItemList& page = m_viewInventory->ItemPage();
    m_model.RefreshItems();
    m_model.ApplyInventoryItemsByType(page.ItemTypes);
    page.SetControllerItemList(m_model.GetInventoryItemDatas(),
                               {this, [this](const GameData::Item& item) { OnClickItemSlot(item); }});
}

void Controller_Inventory::OnClickBoxSlot(int64_t assetId)
{
    if (const Equipment::Box box = m_model.GetSelectBoxData(assetId))
        UIPopup_ControllerBox::Open({this, [this] { OnUpdateControllerBox(); }}, box);
}

void Controller_Inventory::OnClickJewelSlot(int64_t assetId)
{
    const Equipment::Jewel jewel = m_model.GetSelectJewelData(assetId);
    if (!jewel)
        return;
    if (!m_model.JewelUpgradeMode)
        return UIPopup_ControllerJewelInfo::Open({this, [this] { OnControllerJewelList(/*isUpgrade=*/false); }}, jewel);
    if (!CheckUseableMaterial(*jewel))
        return;
    m_model.SetJewelMaterialAssetId(jewel);
    OnControllerJewelList(/*isUpgrade=*/true);
}

void Controller_Inventory::OnClickItemSlot(const GameData::Item& item)
{
    const auto use = [](const GameData::Item& used) { MyInfo::ItemInventory()->UseItem(used.ItemIndex()); };
    UIPopup_UseItemInfo::Open(item, {this, use});
}

bool Controller_Inventory::CheckUseableMaterial(const GameData::ControllerJewelData& jewel) const
{
    if (m_model.GetSelectMaterial())
        return false;
    return Equipment::Allows({
        {!jewel.IsUnSealed, "System.Corvane.Controller.TimeNotice.JewelUpgrade.07.Name"},
        {jewel.IsMaxLevel(), "System.Corvane.Controller.TimeNotice.JewelUpgrade.01.Name"},
        {jewel.IsDim, "System.Corvane.Controller.TimeNotice.JewelUpgrade.02.Name"},
    });
}

void Controller_Inventory::OnReleaseJewelSlot()
{
    m_model.ClearJewelMaterialAssetId();
    m_model.CheckMaterialControllerJewel();
    OnControllerJewelList(/*isUpgrade=*/true);
}

void Controller_Inventory::OnJewelUpgrade()
{
    if (!m_model.GetSelectMaterial())
        return Notice("System.Corvane.Controller.TimeNotice.JewelUpgrade.03.Name");
    const auto* next = TableData::JewelLevelTable::GetJewelLevelTable(m_model.GetMaterialJewelType(),
                                                                      m_model.GetMaterialJewelLevel() + 1);
    if (!next || Equipment::CheckPrice(next->lvUpCurrencyIndex, next->lvUpCurrencyValue,
                                       "System.Corvane.Controller.TimeNotice.JewelUpgrade.04.Name"))
        SendControllerJewelUpgrade();
}

void Controller_Inventory::SendControllerJewelUpgrade()
{
    const auto upgraded = [this, materialPath = m_model.GetMaterialJewelPath()](ControllerCalls::JewelUpgrade result) {
        m_model.SetControllerJewelDatas();
        OnControllerJewelList(/*isUpgrade=*/false);
        UIPopup_ControllerJewelUpgradeResult::Open(result.reward, result.isSuccess, materialPath);
    };
    NetworkManager::WEB<ControllerCalls>()->SendControllerItemJewelUpgrade(m_model.GetJewelMaterialAssetId(),
                                                                           {this, upgraded});
}
