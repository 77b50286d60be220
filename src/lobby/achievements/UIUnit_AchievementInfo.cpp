#include "lobby/achievements/UIUnit_AchievementInfo.h"

#include "app/messages/Telegram.h"
#include "app/settings/LocalPrefsManager.h"
#include "core/ids/account.h"
#include "lobby/achievements/AchievementManager.h"

REGISTER(UIUnit_AchievementInfo);

void UIUnit_AchievementInfo::SetData(std::shared_ptr<AchievementData> data)
{
    m_data = std::move(data);
    RefreshUI();
}

void UIUnit_AchievementInfo::RefreshUI()
{
    if (!m_data)
        return;
    m_unitTrophy->SetData(m_data->Grade(), 0);
    ShowProgress(*m_data, m_data->Icon());
    m_buttonGetReward->object->SetActive(m_data->State() == AchievementState::GetReward);
}

void UIUnit_AchievementInfo::HandleMessage(const Telegram& telegram)
{
    if (!m_data)
        return;
    if (telegram.message == TelegramMessage::UI::UIRefresh_Achievement && telegram.dataInt == m_data->Index())
        RefreshUI();
    else if (EndUnlockEffect(*m_data, telegram))
        LocalPrefsManager::SetAchievementUnlockFlag(m_data->Index(), true);
}

void UIUnit_AchievementInfo::OnClickSlot()
{
    if (m_data && m_callback.show)
        m_callback(m_data->Index());
    else
        AchievementManager::Instance()->SendGetReward(m_data);
}
