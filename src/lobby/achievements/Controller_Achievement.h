#pragma once
#include "app/scenes/ScreenController.h"
#include "core/ids.h"

class AchievementCategoryData;
class UIView_Achievement;

// One visit to the achievement screen. It needs a SceneParamAchievement.
class Controller_Achievement : public ScreenController {
public:
    static constexpr int32_t ACHIEVEMENT_HELPINDEX = 10005;

    bool Enter(const SceneParam* argument) override;
    void OpenUI() override;
    void HandleMessage(const Telegram& telegram) override;

private:
    void ClickAchievementGroup(int32_t groupIndex);
    void ClickAchievementCategory(AchievementCategory category);

    // Null when the tables lack the category.
    std::shared_ptr<AchievementCategoryData> m_selectCategoryData;

    // The group that opens with the screen, or 0.
    int32_t m_selectGroupIndex = 0;

    Ref<UIView_Achievement> m_view;
};
