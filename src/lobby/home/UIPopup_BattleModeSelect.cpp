#include "lobby/home/UIPopup_BattleModeSelect.h"

#include "app/messages/TelegramCenter.h"
#include "app/widgets/ColorChanger.h"
#include "app/widgets/UIButton.h"
#include "app/widgets/UITextureLoader.h"
#include "core/ids/settings.h"
#include "core/ids/tables.h"
#include "core/time/DateTimeExts.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/PenaltyManager.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/fighters/FatigueUpdater.h"
#include "economy/seasons/BattleModeScheduleController.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "lobby/UIUnit_HelpButton.h"
#include "net/NetworkManager.h"
#include "net/web/calls/RenewCalls.h"

REGISTER(UIUnit_BattleModeSelect);
REGISTER(UIPopup_BattleModeSelect, "P_BattleModeSelect_canvas");

void UIUnit_BattleModeSelect::OnEnabled()
{
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIRefresh_BattleModeSelect);
}

void UIUnit_BattleModeSelect::OnDisabled()
{
    TelegramCenter::Instance()->RemoveObserver(this);
}

void UIUnit_BattleModeSelect::OnFrame()
{
    if (m_updateState)
        SetState();
}

void UIUnit_BattleModeSelect::UpdateContent(const BattleModeData& mode)
{
    m_data = mode;
    SetButtonSound();
    RefreshUI();
}

void UIUnit_BattleModeSelect::SetButtonSound()
{
    if (m_data->IsPracticeMode)
        m_button->SetButtonSound(UISoundFileType::None, "Prefabs/SND/UI/UI_Fx_Button_PracticeMode_01");
    else if (m_data->ModeType() == ModeType::Multi_TeamMatch)
        m_button->SetButtonSound(UISoundFileType::None, "Prefabs/SND/UI/UI_Fx_Button_Vs_Group_01");
    else if (m_data->ModeType() == ModeType::Multi_SingleMatch)
        m_button->SetButtonSound(UISoundFileType::None, "Prefabs/SND/UI/UI_Fx_Button_Vs_Individual_01");
}

void UIUnit_BattleModeSelect::RefreshUI()
{
    UITextureLoader::StartLoad(m_rawThumbnail, m_data->Thumbnail);
    m_txtName->text = m_data->Name;
    m_txtDesc->text = m_data->Desc;
    SetState();
    SetTextColor();
    ShowToolTip(false);
}

void UIUnit_BattleModeSelect::SetState()
{
    if (!m_data)
        return;
    const bool hasPenalty = !m_data->IsPracticeMode && PenaltyManager::IsPenaltyTime();
    const bool isLocked = !hasPenalty && m_data->IsLock();
    const bool hasHours = !hasPenalty && !isLocked && !m_data->IsOpenAlways;
    m_updateState = hasPenalty || hasHours;

    m_objPenalty->SetActive(hasPenalty);
    m_objLock->SetActive(isLocked);
    m_objClose->SetActive(hasHours && !m_data->IsOpen());
    m_txtLockDesc->object->SetActive(isLocked);
    m_txtTime->object->SetActive(m_updateState);
    if (hasPenalty)
        m_txtTime->text = PenaltyManager::PenaltyRemainTimeString();
    else if (isLocked)
        m_txtLockDesc->text = m_data->UnlockDesc();
    else if (hasHours)
        m_txtTime->text = m_data->IsOpen() ? m_data->RemainPlayTimeString() : m_data->RemainOpenTimeString();
}

void UIUnit_BattleModeSelect::SetTextColor()
{
    const ModeType type = m_data->ModeType();
    const bool isMatch = type == ModeType::Multi_SingleMatch || type == ModeType::Multi_TeamMatch;
    m_colorChanger->Change(isMatch ? static_cast<int32_t>(type) : 0);
}

void UIUnit_BattleModeSelect::ShowToolTip(bool show)
{
    m_showTooltip = show;
    m_objToolTip->SetActive(show);
}

void UIUnit_BattleModeSelect::OnClickSlot()
{
    if (m_data)
        BattleModeScheduleController::EnterMode(*m_data);
}

void UIPopup_BattleModeSelect::Initialize()
{
    PopupBase::Initialize();
    for (const Child<UIUnit_BattleModeSelect>& slot : m_unitSlots)
        slot->object->SetActive(false);
    m_gridRoot->SetActive(false);
    m_scrollView->object->SetActive(false);
}

// The player may have come to see whether the points for a match are back, and no countdown here asks for them.
void UIPopup_BattleModeSelect::OnFrame()
{
    const CurrencyManager& money = *CurrencyManager::Instance();
    if (!money.IsFullAP() && DateTimeExts::IsTimePassed(money.APNextUpdateTime()))
        NetworkManager::WEB<RenewCalls>()->RenewPoints();
    for (const auto& fighter : MyInfo::CharacterCardManager()->characterCardList())
        FatigueUpdater::CheckUpdateTime(fighter->FatigueData.get());
}

void UIPopup_BattleModeSelect::SetData(std::vector<BattleModeData> modes)
{
    if (modes.size() > ModesSideBySide && m_unitSlots.size() > ModesSideBySide) {
        m_scrollView->object->SetActive(true);
        m_scrollView->SetContents<UIUnit_BattleModeSelect>(std::move(modes));
        return;
    }
    m_gridRoot->SetActive(true);
    for (size_t i = 0; i < std::min(modes.size(), m_unitSlots.size()); ++i) {
        m_unitSlots[i]->object->SetActive(true);
        m_unitSlots[i]->UpdateContent(modes[i]);
    }
}

void UIPopup_BattleModeSelect::SetHelpIndex(int32_t index)
{
    m_helpButton->SetData(index);
}
