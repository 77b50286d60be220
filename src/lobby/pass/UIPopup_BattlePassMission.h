#pragma once
#include "app/ui/PopupBase.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

// One line of the mission board.
class UIUnit_BattlePassMission : public UIBase {
public:
    void SetData(std::string description) { m_txtDesc->text = std::move(description); }

private:
    Child<Text> m_txtDesc;
    FIELDS_OF(UIUnit_BattlePassMission, UIBase, m_txtDesc)
};

// Lists the missions that earn points for a battle pass, as far as the template has lines for them.
class UIPopup_BattlePassMission : public PopupBase {
public:
    // The height of the board without missions, and what each adds.
    static constexpr float BG_SIZE = 140;
    static constexpr float CELL_SZIE = 110;

    static void Open(int32_t missionGroup) { OpenPopup(&UIPopup_BattlePassMission::SetData, missionGroup); }

    void SetData(int32_t missionGroup);

private:
    std::vector<Child<UIUnit_BattlePassMission>> m_unitMission = Parts<UIUnit_BattlePassMission>(5);
    Child<RectTransform> m_rectBg;
    FIELDS_OF(UIPopup_BattlePassMission, PopupBase, m_unitMission, m_rectBg)
};
