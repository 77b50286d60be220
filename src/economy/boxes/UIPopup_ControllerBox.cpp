#include "economy/boxes/UIPopup_ControllerBox.h"

#include "app/popups/Notice.h"
#include "app/popups/UIPopup_System.h"
#include "app/widgets/UIUnit_RemainTime.h"
#include "core/ids/scenes.h"
#include "core/text/StringFormatter.h"
#include "data/messages/ControllerMessages.h"
#include "data/model/equipment/ControllerBoxData.h"
#include "data/model/equipment/ControllerItemData.h"
#include "economy/boxes/BoxReveals.h"
#include "economy/controllers/EquipmentSlots.h"
#include "economy/controllers/Sealing.h"
#include "engine/ui/Button.h"
#include "modes/matching/MatchingController.h"
#include "net/NetworkManager.h"
#include "net/web/ReplyAppliers.h"
#include "net/web/calls/ControllerCalls.h"

REGISTER(UIPopup_ControllerBox, "P_ControllerBox_canvas");

void UIPopup_ControllerBox::Open(Then<> changed, Equipment::Box box)
{
    OpenPopup(&UIPopup_ControllerBox::Begin, std::move(changed), std::move(box));
}

void UIPopup_ControllerBox::Begin(Then<> changed, Equipment::Box box)
{
    onConfirm = std::move(changed);
    m_boxData = std::move(box);
    m_unitBoxSlot->UpdateContent(nullptr);
    m_objBoxParents->SetActive(false);
    m_objBoxEmptyParents->SetActive(false);
    m_objNormalButtonGroup->SetActive(false);
    m_objSealedButtonGroup->SetActive(false);
    m_unitSealingRemainTime->object->SetActive(false);
    SendControllerBoxDetail();
}

void UIPopup_ControllerBox::SendControllerBoxDetail()
{
    const auto described = [this](const ControllerBoxDetailResponse& reply) {
        SetParents(ReplyAppliers::TakeControllerItemData(reply.controllerInfo1),
                   ReplyAppliers::TakeControllerItemData(reply.controllerInfo2));
        SetData();
    };
    NetworkManager::WEB<ControllerCalls>()->SendControllerBoxDetail(m_boxData->AssetID(), ThenIfHere{this, described});
}

void UIPopup_ControllerBox::SetData()
{
    m_unitBoxSlot->UpdateContent(m_boxData);
    SetSealed();
    SetSealingRemainTime();
}

void UIPopup_ControllerBox::SetParents(const Equipment::Item& first, const Equipment::Item& second)
{
    const bool hasParents = first && second;
    m_objBoxParents->SetActive(hasParents);
    m_objBoxEmptyParents->SetActive(!hasParents);
    if (!hasParents)
        return;
    m_unitParents1->UpdateContent(first);
    m_unitParents2->UpdateContent(second);
}

void UIPopup_ControllerBox::SetSealed()
{
    const bool offersSealing = Equipment::ShowsTokens() && m_boxData->IsUnSealed;
    m_objSealedButtonGroup->SetActive(offersSealing);
    m_objNormalButtonGroup->SetActive(!offersSealing);
    m_btnUnSealing->object->SetActive(Equipment::ShowsTokens());
    m_objOkCover->SetActive(!m_boxData->IsUnSealed);
    SetSealingCover();
}

void UIPopup_ControllerBox::SetSealingRemainTime()
{
    if (!Equipment::ShowsTokens())
        return;
    m_unitSealingRemainTime->SetData({this, [this] { SetSealingCover(); }}, m_boxData->FirstSealCoolTime());
}

void UIPopup_ControllerBox::SetSealingCover()
{
    m_btnSealingCover->SetActive(MatchingController::Matching() ||
                                 !DateTimeExts::IsTimePassed(m_boxData->FirstSealCoolTime()));
}

void UIPopup_ControllerBox::OnConfirmControllerBox()
{
    if (m_boxData->IsUnSealed)
        return SendControllerBoxOpen();
    UIPopup_System::Open(FormatTag("System.Corvane.Controller.PopUp.Title.ControllerBoxOpenFail.Name"),
                         FormatTag("System.Corvane.Controller.PopUp.Desc.ControllerBox.05.Name"),
                         SystemMsgType::Type_OKBack);
}

void UIPopup_ControllerBox::SendControllerBoxOpen()
{
    const auto opened = [this, picture = m_boxData->GetThumbnailPath()](Equipment::Item item) {
        onConfirm();
        Close();
        if (item)
            UIPopup_ControllerBoxOpen::Open(std::move(item), picture);
    };
    NetworkManager::WEB<ControllerCalls>()->SendControllerBoxOpen(m_boxData->AssetID(), ThenIfHere{this, opened});
}

void UIPopup_ControllerBox::OnConfirmSealing()
{
    if (!Equipment::CheckNotMatching())
        return;
    if (!DateTimeExts::IsTimePassed(m_boxData->FirstSealCoolTime()))
        return Notice("System.Corvane.Controller.TimeNotice.CanNotSealing.01.Name");
    const auto changed = [this] {
        onConfirm();
        SetData();
    };
    Equipment::ChangeSeal(Equipment::SealType::Box, m_boxData, ThenIfHere{this, changed});
}
