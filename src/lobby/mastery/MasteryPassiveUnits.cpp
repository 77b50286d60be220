#include "lobby/mastery/MasteryPassiveUnits.h"

#include "app/messages/MessageDispatcher.h"
#include "app/messages/TelegramCenter.h"
#include "app/widgets/RemotePicture.h"
#include "core/text/StringFormatter.h"
#include "data/model/mastery/FighterMasteryPassiveData.h"

REGISTER(UIUnit_FighterMasteryPassive);
REGISTER(UIUnit_FighterMasteryPassiveSlot);
REGISTER(UIUnit_FighterMasteryEquipPassive);

void UIUnit_FighterMasteryPassive::SetData(const FighterMasteryPassiveData* passive)
{
    RemotePicture(m_rawThumbnail, passive ? passive->Thumbnail() : "");
    m_txDesc->text = passive ? passive->Desc() : "";
}

void UIUnit_FighterMasteryPassiveSlot::UpdateContent(const std::shared_ptr<FighterMasteryPassiveData>& data)
{
    m_data = data;
    m_unitPassive->SetData(data.get());
    m_objLock->SetActive(data->IsLock);
    m_txUnlockLevel->text = FormatTag("System.Mastery_SelectPassiveUnlock.Name", data->UnlockLevel());
    ShowMarks();
}

void UIUnit_FighterMasteryPassiveSlot::ShowMarks()
{
    m_objEquiped->SetActive(m_data->IsEquiped);
    m_objSelect->SetActive(m_data->IsSelect);
    m_objEquipButton->SetActive(m_data->IsSelect && m_data->ShowEquipedButton());
}

void UIUnit_FighterMasteryPassiveSlot::OnClickSlot()
{
    const int32_t passive = m_data && m_data->TableData ? m_data->Index() : -1;
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIClick_FighterMasteryPassiveSlot, passive);
}

void UIUnit_FighterMasteryPassiveSlot::OnClickEquip()
{
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIClick_FighterMasteryPassiveEquip);
}

void UIUnit_FighterMasteryPassiveSlot::HandleMessage(const Telegram&)
{
    if (m_data)
        ShowMarks();
}

void UIUnit_FighterMasteryPassiveSlot::OnEnabled()
{
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIChange_FighterMasteryPassiveSelect);
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIChange_FighterMasteryPassiveEquip);
}

void UIUnit_FighterMasteryPassiveSlot::OnDisabled()
{
    TelegramCenter::Instance()->RemoveObserver(this);
}

void UIUnit_FighterMasteryEquipPassive::SetList(std::vector<std::shared_ptr<FighterMasteryPassiveData>> passives)
{
    m_scrollView->SetContents<UIUnit_FighterMasteryPassiveSlot>(std::move(passives));
}

void UIUnit_FighterMasteryEquipPassive::SetSelected(const FighterMasteryPassiveData* passive)
{
    m_unitEquip->SetData(passive);
    m_objEquipLock->SetActive(passive && passive->IsLock);
}
