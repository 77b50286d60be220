#pragma once
#include "app/ui/PopupBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollGrid.h"
#include "lobby/achievements/UIUnit_AchievementTrophy.h"

class AchievementGroupData;

// Lists the achievements of one group, and pins the group to the lobby.
class UIPopup_Achievement : public PopupBase {
public:
    void SetData(std::shared_ptr<AchievementGroupData> group);

private:
    bool IsPinned() const;
    void RefreshPinButton();
    void OnClickPin();

    std::shared_ptr<AchievementGroupData> m_groupData;

    Child<Text> m_txTitle;
    Child<UIUnit_AchievementTrophyGroup> m_unitTrophyGroup;
    Child<ScrollGrid> m_pageList;
    Child<Button> m_objPinButton;
    Child<SceneObject> m_objPinActive;
    FIELDS_OF(UIPopup_Achievement, PopupBase, m_txTitle, m_unitTrophyGroup, m_pageList, m_objPinButton, m_objPinActive)
    METHODS(UIPopup_Achievement, (OnClickPin, m_objPinButton))
};
