#pragma once
#include "engine/scene/Child.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/achievements/AchievementWidget.h"

class AchievementCategoryData;

// The tab of one category of achievements. A tap on it is sent to the scene.
class UIUnit_AchievementTab : public AchievementWidget {
public:
    void SetData(std::shared_ptr<AchievementCategoryData> category);

    // Shows the tab as chosen if this is its category.
    void Select(const AchievementCategoryData* category);

    void RefreshUI() override;
    void HandleMessage(const Telegram& telegram) override;

private:
    void OnClickTab();

    std::shared_ptr<AchievementCategoryData> m_data;

    std::vector<Child<Image>> m_imgIcons = Parts<Image>(1);
    std::vector<Child<Text>> m_txCategorys = Parts<Text>(1);
    Child<SceneObject> m_objSelect;
    Child<SceneObject> m_objReddot;
    FIELDS_OF(UIUnit_AchievementTab, AchievementWidget, m_imgIcons, m_txCategorys, m_objSelect, m_objReddot)
    METHODS(UIUnit_AchievementTab, OnClickTab)
};
