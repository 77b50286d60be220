#include "lobby/achievements/UIPage_EventAchievement.h"

#include "app/messages/TelegramCenter.h"
#include "core/ids/account.h"
#include "data/model/events/EventAchievementData.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/achievements/AchievementRewards.h"

REGISTER(UIUnit_EventAchievementSlot);
REGISTER(UIPage_EventAchievement);

void UIUnit_EventAchievementSlot::UpdateContent(const Entry& entry)
{
    m_entry = entry;
    const AchievementData& achievement = *entry.achievement;
    m_txDesc->text = achievement.Desc;
    m_txPercent->text = achievement.PercentString();
    m_txCount->text = achievement.CountString();
    AchievementRewards::Show(*m_unitCommonReward, achievement.RewardData.get());

    const bool canClaim = achievement.State() == AchievementState::GetReward;
    m_objComplete->SetActive(achievement.State() == AchievementState::Complete);
    m_objDisable->SetActive(!canClaim);
    m_objOutline->SetActive(canClaim);
    m_objReddot->SetActive(canClaim);
    m_buttonGetReward->object->SetActive(canClaim);
}

void UIPage_EventAchievement::OnEnabled()
{
    AchievementManager::Instance()->SetCallback({this, [this] { UpdateList(); }});

    // Any reply can bring records, for example when the event begins anew.
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIRefresh_AchievementTrophy);
}

void UIPage_EventAchievement::OnDisabled()
{
    if (AchievementManager::IsInstantiated())
        AchievementManager::Instance()->SetCallback({});
    TelegramCenter::Instance()->RemoveObserver(this);
}

void UIPage_EventAchievement::SetData(std::shared_ptr<EventAchievementData> event)
{
    m_data = std::move(event);
    RefreshUI();
}

void UIPage_EventAchievement::RefreshUI()
{
    ShowBanner(m_data.get());
    UpdateList();
}

void UIPage_EventAchievement::UpdateList()
{
    std::vector<UIUnit_EventAchievementSlot::Entry> entries;
    if (m_data) {
        m_data->SortList();
        for (const auto& achievement : m_data->DataList)
            entries.push_back({achievement, {this, [this](const auto& chosen) { OnGetReward(chosen); }}});
    }
    m_unitScrollView->SetContents<UIUnit_EventAchievementSlot>(std::move(entries));
}

void UIPage_EventAchievement::OnGetReward(const std::shared_ptr<AchievementData>& achievement)
{
    if (!m_data || m_data->EventEnd())
        return ReportEventEnd();
    AchievementManager::Instance()->SendGetReward(achievement);
}
