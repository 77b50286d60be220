#include "lobby/achievements/UIPage_EventMasteryAchievement.h"

#include "core/text/StringFormatter.h"
#include "data/model/events/EventMasteryAchievementData.h"
#include "lobby/achievements/AchievementRewards.h"
#include "lobby/events/EventMasteryAchievementManager.h"

REGISTER(UIUnit_EventMasteryAchievementSlot);
REGISTER(UIPage_EventMasteryAchievement);

void UIUnit_EventMasteryAchievementSlot::UpdateContent(const std::shared_ptr<EventMasteryAchievementPhaseData>& phase)
{
    m_data = phase;
    AchievementRewards::Show(*m_unitCommonReward, phase->RewardData.get());
    m_unitCommonReward->ShowBG(false);
    m_txtLevel->text = FormatTag("System.Corvane.Event.FighterMastery.PhaseLv.Value.Name", phase->CompleteLevel);

    m_slider->object->SetActive(!phase->IsFirstData);
    m_slider->SetQuietly(phase->ProgressNormalizeValue());
    m_objCurrentInfo->SetActive(!phase->IsFirstData && phase->IsProgressPhase());
    m_txtCurrentInfo->text = std::to_string(phase->CurrentLevel);

    m_objNext->SetActive(phase->IsProgressPhase());
    m_objLock->SetActive(phase->IsLock());
    m_objComplete->SetActive(phase->IsComplete() && !phase->HasGetReward());
    m_objOutline->SetActive(phase->HasGetReward());
}

void UIUnit_EventMasteryAchievementSlot::OnClickSlot()
{
    if (m_data && m_data->GetRewardCallback)
        m_data->GetRewardCallback(m_data->Index());
}

void UIPage_EventMasteryAchievement::SetData(std::shared_ptr<EventMasteryAchievementData> event)
{
    m_data = std::move(event);
    if (m_data)
        for (const auto& phase : m_data->PhaseDataList)
            phase->SetCallback(Then<int32_t>{this, [this](int32_t phaseIndex) { GetRewardCallback(phaseIndex); }});
    RefreshUI();

    // The phase to act on shows as the second entry.
    m_unitScrollView->JumpTo(m_data ? m_data->GetRewardPosition() - 1 : 0);
}

void UIPage_EventMasteryAchievement::RefreshUI()
{
    ShowBanner(m_data.get());
    UpdateList();
}

void UIPage_EventMasteryAchievement::UpdateList()
{
    using Phases = std::vector<std::shared_ptr<EventMasteryAchievementPhaseData>>;
    m_unitScrollView->SetContents<UIUnit_EventMasteryAchievementSlot>(m_data ? m_data->PhaseDataList : Phases());
}

void UIPage_EventMasteryAchievement::GetRewardCallback(int32_t phaseIndex)
{
    if (!m_data || m_data->EventEnd())
        return ReportEventEnd();
    EventMasteryAchievementManager::Instance()->GetReward(m_data->Index(), phaseIndex,
                                                          {this, [this] { UpdateList(); }});
}
