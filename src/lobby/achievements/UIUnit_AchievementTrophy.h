#pragma once
#include "core/ids.h"
#include "engine/scene/Child.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/achievements/AchievementWidget.h"

// The trophy of one grade, with a number.
class UIUnit_AchievementTrophy : public UIBase {
public:
    void SetData(AchievementGrade grade, int32_t count);

private:
    Child<Image> m_imgTrophy;
    Child<Text> m_txCount;
    FIELDS_OF(UIUnit_AchievementTrophy, UIBase, m_imgTrophy, m_txCount)
};

// Shows how many achievements of each grade are complete.
class UIUnit_AchievementTrophyGroup : public AchievementWidget {
public:
    void RefreshUI() override;
    void HandleMessage(const Telegram& telegram) override;

private:
    std::vector<Child<UIUnit_AchievementTrophy>> m_unitTrophys = Parts<UIUnit_AchievementTrophy>(4);
    FIELDS_OF(UIUnit_AchievementTrophyGroup, AchievementWidget, m_unitTrophys)
};
