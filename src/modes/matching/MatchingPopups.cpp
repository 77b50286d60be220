#include "modes/matching/MatchingPopups.h"

#include "app/settings/LocalPrefsManager.h"
#include "core/text/StringFormatter.h"
#include "economy/controllers/ControllerItemManager.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

REGISTER(FindMatchPopup);
REGISTER(UIPopup_MatchingConfirm, "P_MatchingConfirm_canvas");
REGISTER(UIPopup_MatchingConfirmBadPing, "P_MatchingConfirmBadPing_canvas");
REGISTER(UIPopup_MatchingControllerNoti, "P_MatchingControllerNoti_canvas");
REGISTER(UIPopup_WaitUser, "P_WaitUser_canvas");

void FindMatchPopup::SetMatchInfo(Find find, bool pcOnly, int32_t modeIndex)
{
    onFind = std::move(find);
    m_pcOnly = pcOnly;
    m_modeIndex = modeIndex;
}

void FindMatchPopup::OnClickFind()
{
    const auto search = [find = onFind, pcOnly = m_pcOnly, modeIndex = m_modeIndex] {
        if (find)
            find(pcOnly, modeIndex);
    };
    Close();
    if (ControllerItemManager::Instance()->CheckEquipItemDurability())
        search();
    else
        UIPopup_MatchingControllerNoti::Open(search);
}

void UIPopup_MatchingConfirm::Open(Find find, int32_t modeIndex, int32_t estimatedSeconds)
{
    OpenPopup(&UIPopup_MatchingConfirm::SetData, std::move(find), modeIndex, estimatedSeconds);
}

void UIPopup_MatchingConfirm::SetData(Find find, int32_t modeIndex, int32_t estimatedSeconds)
{
    SetMatchInfo(std::move(find), /*pcOnly=*/false, modeIndex);
    SetEstimatedTime(estimatedSeconds);
    SetPcOnlyToggle();
}

void UIPopup_MatchingConfirm::SetEstimatedTime(int32_t seconds)
{
    m_txtEstimatedTime->text =
        FormatTag("System.Corvane.Matching.PrecessUI.PredictTime.Name", seconds / 60 % 60, seconds % 60);
}

// The choice of opponents by their device is not offered.
void UIPopup_MatchingConfirm::SetPcOnlyToggle()
{
    m_togglePcUserOnly->Set(false);
    m_togglePcUserOnly->interactable = false;
    m_togglePcUserOnly->object->SetActive(false);
}

void UIPopup_MatchingConfirm::OnChangePCOnly(bool pcOnly)
{
    m_pcOnly = pcOnly;
    LocalPrefsManager::SetMatchingPCOnly(pcOnly);
}

void UIPopup_MatchingConfirmBadPing::Open(Find find, bool pcOnly, int32_t modeIndex)
{
    OpenPopup(&UIPopup_MatchingConfirmBadPing::SetData, std::move(find), pcOnly, modeIndex);
}

void UIPopup_MatchingControllerNoti::Open(std::function<void()> search)
{
    OpenPopup(&UIPopup_MatchingControllerNoti::SetMatchingCallback, std::move(search));
}

void UIPopup_MatchingControllerNoti::OnClickMatching()
{
    const std::function<void()> search = onMatching;
    Close();
    if (search)
        search();
}
