#pragma once
#include "data/model/achievements/AchievementCategoryData.h"
#include "engine/ui/GridCell.h"
#include "lobby/achievements/AchievementProgressWidget.h"

// The card of one group of achievements. A tap on it is sent to the scene.
class UIUnit_AchievementGroupSlot : public AchievementProgressWidget {
public:
    void SetData(const AchievementGroupUIData& data);
    void RefreshUI() override;
    void HandleMessage(const Telegram& telegram) override;

private:
    void OnClickSlot();

    AchievementGroupUIData m_uiData;

    Child<Text> m_txName;
    Child<SceneObject> m_objLinkArraw;
    FIELDS_OF(UIUnit_AchievementGroupSlot, AchievementProgressWidget, m_txName, m_objLinkArraw)
    METHODS(UIUnit_AchievementGroupSlot, OnClickSlot)
};

// One line of a category's groups.
class UIUnit_AchievementGroupList : public GridCell {
public:
    void UpdateContent(const std::vector<AchievementGroupUIData>& line);

private:
    std::vector<Child<UIUnit_AchievementGroupSlot>> m_unitGroupSlots =
        Parts<UIUnit_AchievementGroupSlot>(AchievementCategoryData::splitCount);
    FIELDS_OF(UIUnit_AchievementGroupList, GridCell, m_unitGroupSlots)
};
