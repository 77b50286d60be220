#pragma once
#include "data/model/achievements/AchievementGroupData.h"
#include "engine/ui/GridCell.h"
#include "lobby/achievements/UIUnit_AchievementInfo.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

// One achievement of a group, with its reward.
class UIUnit_AchievementSlot : public AchievementWidget {
public:
    void SetData(const AchievementUIData& data);

    // With a callback, a tap claims nothing and reports the achievement's index instead.
    void SetClickCallback(Then<int32_t> clicked) { m_callback = std::move(clicked); }

    void RefreshUI() override;
    void HandleMessage(const Telegram& telegram) override;

private:
    void OnClickSlot();

    AchievementUIData m_uiData;
    Then<int32_t> m_callback;

    Child<UIUnit_AchievementInfo> m_unitInfo;
    Child<Text> m_txName;
    Child<Text> m_txDesc;
    Child<SceneObject> m_objLinkArraw;
    Child<CanvasUnit_CommonReward> m_unitCommonReward;
    FIELDS_OF(UIUnit_AchievementSlot, AchievementWidget, m_unitInfo, m_txName, m_txDesc, m_objLinkArraw,
              m_unitCommonReward)
    METHODS(UIUnit_AchievementSlot, OnClickSlot)
};

// One line of a group's achievements.
class UIUnit_AchievementSlotList : public GridCell {
public:
    void UpdateContent(const std::vector<AchievementUIData>& line);

private:
    std::vector<Child<UIUnit_AchievementSlot>> m_unitSlots =
        Parts<UIUnit_AchievementSlot>(AchievementGroupData::splitCount);
    FIELDS_OF(UIUnit_AchievementSlotList, GridCell, m_unitSlots)
};
