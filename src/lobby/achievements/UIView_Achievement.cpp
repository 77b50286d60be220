#include "lobby/achievements/UIView_Achievement.h"

#include "lobby/achievements/UIUnit_AchievementGroupSlot.h"

REGISTER(UIView_Achievement, "V_Achievement_canvas");

void UIView_Achievement::SetData(std::span<const std::shared_ptr<AchievementCategoryData>> categories)
{
    for (size_t i = 0; i < m_unitTabs.size(); ++i) {
        const bool isShown = i < categories.size() && !categories[i]->IsHide();
        m_unitTabs[i]->SetActive(isShown);
        if (isShown)
            m_unitTabs[i]->SetData(categories[i]);
    }
    m_unitTrophyGroup->RefreshUI();
}

void UIView_Achievement::Select(const AchievementCategoryData* category)
{
    for (const Child<UIUnit_AchievementTab>& tab : m_unitTabs)
        tab->Select(category);
    using Lines = std::vector<std::vector<AchievementGroupUIData>>;
    m_pageGroupList->SetContents<UIUnit_AchievementGroupList>(category ? category->GroupUIDataList : Lines());
    m_pageGroupList->JumpTo(0);
}
