#include "lobby/achievements/Controller_Achievement.h"

#include "app/messages/Telegram.h"
#include "data/model/achievements/AchievementCategoryData.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/achievements/SceneParamAchievement.h"
#include "lobby/achievements/UIPopup_Achievement.h"
#include "lobby/achievements/UIView_Achievement.h"

bool Controller_Achievement::Enter(const SceneParam* argument)
{
    const auto* start = dynamic_cast<const SceneParamAchievement*>(argument);
    if (!start)
        return false;
    m_selectCategoryData = AchievementManager::Instance()->GetCategoryData(start->Category);
    m_selectGroupIndex = start->GroupIndex;
    return true;
}

void Controller_Achievement::OpenUI()
{
    m_view = OpenView<UIView_Achievement>();
    if (!m_view)
        return;
    m_view->SetData(AchievementManager::Instance()->CategoryDataList);
    m_view->Select(m_selectCategoryData.get());
    ClickAchievementGroup(m_selectGroupIndex);
}

void Controller_Achievement::HandleMessage(const Telegram& telegram)
{
    if (telegram.message == TelegramMessage::UI::UIClick_AchievementGroup)
        ClickAchievementGroup(telegram.dataInt);
    else if (telegram.message == TelegramMessage::UI::UIClick_AchievementCategory)
        ClickAchievementCategory(AchievementCategory{telegram.dataInt});
}

void Controller_Achievement::ClickAchievementGroup(int32_t groupIndex)
{
    if (const auto group = m_selectCategoryData ? m_selectCategoryData->GetGroupDataByIndex(groupIndex) : nullptr)
        OpenPopup(&UIPopup_Achievement::SetData, group);
}

void Controller_Achievement::ClickAchievementCategory(AchievementCategory category)
{
    auto chosen = AchievementManager::Instance()->GetCategoryData(category);
    if (!m_view || chosen == m_selectCategoryData)
        return;
    m_selectCategoryData = std::move(chosen);
    m_view->Select(m_selectCategoryData.get());
}
