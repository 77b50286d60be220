#pragma once
#include "engine/ui/ScrollGrid.h"
#include "lobby/achievements/UIUnit_AchievementTab.h"
#include "lobby/achievements/UIUnit_AchievementTrophy.h"

#include <span>

// The achievement screen: the tabs of the categories, the trophies, and the groups of the chosen category.
class UIView_Achievement : public UIBase {
public:
    // Each category has the tab at its own position. That of a hidden category is switched off.
    void SetData(std::span<const std::shared_ptr<AchievementCategoryData>> categories);

    // Null shows no groups.
    void Select(const AchievementCategoryData* category);

private:
    std::vector<Child<UIUnit_AchievementTab>> m_unitTabs = Parts<UIUnit_AchievementTab>(5);
    Child<UIUnit_AchievementTrophyGroup> m_unitTrophyGroup;
    Child<ScrollGrid> m_pageGroupList;
    FIELDS_OF(UIView_Achievement, UIBase, m_unitTabs, m_unitTrophyGroup, m_pageGroupList)
};
