#include "economy/jewels/SocketPopups.h"

#include "app/popups/Notice.h"
#include "app/ui/UIManager.h"
#include "app/widgets/ColorChanger.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "economy/controllers/EquipmentSlots.h"
#include "economy/currency/CurrencyUnits.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "economy/jewels/UIPopup_ControllerJewelInfo.h"
#include "economy/jewels/UIUnit_JewelInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ControllerCalls.h"

REGISTER(UIPopup_ControllerItemSocketUnlock, "P_ControllerItemSocketUnLock_canvas");
REGISTER(UIPopup_ControllerItemJewelEquip, "P_ControllerItemJewelEquip_canvas");

void SocketTask::Begin() const
{
    if (!socket.IsOpenAble)
        return UIManager::Instance->OpenSystemTimeNotice(
            FormatTag("System.Corvane.Controller.TimeNotice.CanNotUnlockSocket.01.Name", socket.UnlockLevel), 2);
    if (!socket.IsOpen)
        return UIPopup_ControllerItemSocketUnlock::Open(*this);
    if (socket.JewelAssetID == 0)
        return UIPopup_ControllerItemJewelEquip::Open(*this);
    UIPopup_ControllerJewelInfo::Open(
        changed, ControllerJewelManager::Instance()->GetControllerJewelData(socket.JewelAssetID), socket);
}

void UIPopup_ControllerItemSocketUnlock::SetData(SocketTask task)
{
    m_task = std::move(task);
    const GameData::SocketData& socket = m_task.socket;
    Equipment::ShowPreset(*m_chagerBg, socket.Type);
    Equipment::ShowPrice(*m_unitCurrency, socket.OpenCurrencyIndex, socket.OpenCurrencyValue);
    m_objBtnCover->SetActive(!Equipment::CanPay(socket.OpenCurrencyIndex, socket.OpenCurrencyValue));
}

void UIPopup_ControllerItemSocketUnlock::OnUnlockSocket()
{
    const GameData::SocketData& socket = m_task.socket;
    if (!Equipment::CheckPrice(socket.OpenCurrencyIndex, socket.OpenCurrencyValue,
                               "System.Corvane.Controller.TimeNotice.SocketUnlock.01.Name"))
        return;
    const auto opened = [this] {
        m_task.changed();
        Close();
    };
    NetworkManager::WEB<ControllerCalls>()->SendControllerItemJewelSocketOpen(
        m_task.controllerAssetId, socket.SlotIndex, ThenIfHere{this, opened});
}

void UIPopup_ControllerItemJewelEquip::SetData(SocketTask task)
{
    m_task = std::move(task);
    m_selectJewel = nullptr;
    m_materialList = ControllerJewelManager::Instance()->GetNoneEquipControllerJewelDatas(
        static_cast<JewelType>(m_task.socket.Type));
    if (!m_materialList.empty())
        return Show();
    Close();
    Notice("System.Corvane.Controller.TimeNotice.JewelEquip.03.Name");
}

void UIPopup_ControllerItemJewelEquip::Show()
{
    m_unitJewelInfo->SetActive(m_selectJewel != nullptr);
    m_objEmpty->SetActive(!m_selectJewel);
    m_objBtnCover->SetActive(!m_selectJewel);
    m_txtTitle->text =
        m_selectJewel ? m_selectJewel->Name() : FormatTag("System.Corvane.Controller.PopUp.Title.JewelEquip.Name");
    if (m_selectJewel)
        m_unitJewelInfo->SetData(*m_selectJewel, m_task.socket.Grade);
    m_unitScrollView->SetContents<UIUnit_ControllerJewelSlot>(m_materialList);
}

void UIPopup_ControllerItemJewelEquip::OnSelectMaterial(int32_t entry)
{
    if (m_selectJewel)
        m_selectJewel->SetSelect(false);
    m_selectJewel = m_materialList.at(entry);
    m_selectJewel->SetSelect(true);
    Show();
}

void UIPopup_ControllerItemJewelEquip::OnEquipJewel()
{
    if (!m_selectJewel)
        return;
    const auto equipped = [this] {
        m_task.changed();
        Close();
    };
    NetworkManager::WEB<ControllerCalls>()->SendControllerItemJewelEquip(
        m_task.controllerAssetId, m_selectJewel->AssetID(), m_task.socket.SlotIndex, /*equipType=*/1,
        ThenIfHere{this, equipped});
}
