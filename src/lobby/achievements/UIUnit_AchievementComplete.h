#pragma once
#include "lobby/achievements/UIUnit_AchievementTrophy.h"

class AchievementCategoryData;
class AchievementData;

// The notice that an achievement has been completed. A tap on it opens the achievement's group.
class UIUnit_AchievementComplete : public UIBase {
public:
    // The category may be null.
    void SetData(const AchievementData& data, const AchievementCategoryData* category);

private:
    void OnClickSlot();

    int32_t m_achievementIndex = 0;

    // Holds the notice, and moves it.
    Child<RectTransform> m_place;
    Child<UIUnit_AchievementTrophy> m_unitTrophy;
    Child<RawImage> m_rawIcon;
    Child<Text> m_txCategoryName;
    Child<Text> m_txName;
    FIELDS_OF(UIUnit_AchievementComplete, UIBase, m_place, m_unitTrophy, m_rawIcon, m_txCategoryName, m_txName)
    METHODS(UIUnit_AchievementComplete, OnClickSlot)
};
