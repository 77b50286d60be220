#include "economy/jewels/UIPopup_ControllerJewelInfo.h"

#include "app/popups/Notice.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "economy/controllers/Sealing.h"
#include "economy/jewels/UIUnit_JewelInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ControllerCalls.h"

REGISTER(UIPopup_ControllerJewelInfo, "P_ControllerJewelInfo_canvas");

void UIPopup_ControllerJewelInfo::Open(Then<> changed, Equipment::Jewel jewel,
                                       std::optional<GameData::SocketData> socket)
{
    if (jewel)
        OpenPopup(&UIPopup_ControllerJewelInfo::SetData, std::move(changed), std::move(jewel), socket);
}

void UIPopup_ControllerJewelInfo::SetData(Then<> changed, Equipment::Jewel jewel,
                                          std::optional<GameData::SocketData> socket)
{
    onConfirm = std::move(changed);
    m_jewelData = std::move(jewel);
    m_socket = socket;
    m_objSealingGroup->onSealing = {this, [this] { OnSealingJewel(); }};
    Show();
}

void UIPopup_ControllerJewelInfo::Show()
{
    m_txtTitle->text = m_jewelData->Name();
    m_unitJewelInfo->SetData(*m_jewelData, m_socket ? m_socket->Grade : 0);
    m_objEquipGroup->SetActive(m_socket.has_value());
    m_objUnEquipGroup->SetActive(!m_socket);
    if (!m_socket)
        m_objSealingGroup->SetData(m_jewelData->IsUnSealed, m_jewelData->SealingCoolTime());
}

void UIPopup_ControllerJewelInfo::OnUnEquipJewel()
{
    if (!m_socket)
        return;
    const auto removed = [this] {
        onConfirm();
        Close();
        Notice("System.Corvane.Controller.TimeNotice.JewelEquip.01.Name");
    };
    NetworkManager::WEB<ControllerCalls>()->SendControllerItemJewelEquip(m_jewelData->ControllerAssetId(),
                                                                         m_jewelData->AssetID(), m_socket->SlotIndex,
                                                                         /*equipType=*/0, ThenIfHere{this, removed});
}

void UIPopup_ControllerJewelInfo::OnSealingJewel()
{
    if (!Equipment::CheckNotMatching())
        return;
    if (m_jewelData->IsUnSealed && !DateTimeExts::IsTimePassed(m_jewelData->SealingCoolTime()))
        return Notice("System.Corvane.NFT.TimeNotice.CanNotSealing.06.Name");
    const auto changed = [this] {
        onConfirm();
        Show();
    };
    Equipment::ChangeSeal(Equipment::SealType::Jewel, m_jewelData, ThenIfHere{this, changed});
}
