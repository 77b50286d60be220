#pragma once
#include "lobby/achievements/UIUnit_AchievementInfo.h"

// An achievement in the lobby.
class UIUnit_AchievementLobbySlot : public UIBase {
public:
    // A tap calls `clicked` with the achievement's index.
    void SetData(std::shared_ptr<AchievementData> data, Then<int32_t> clicked, bool isPinGroup);

private:
    Child<UIUnit_AchievementInfo> m_unitInfo;
    Child<Text> m_txDesc;
    Child<SceneObject> m_objPinMark;
    FIELDS_OF(UIUnit_AchievementLobbySlot, UIBase, m_unitInfo, m_txDesc, m_objPinMark)
};
