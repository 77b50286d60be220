#include "lobby/pass/UIPopup_BattlePassMission.h"

#include "data/tables/events/PassMissionTable.h"

REGISTER(UIUnit_BattlePassMission);
REGISTER(UIPopup_BattlePassMission, "P_BattlePassMission_canvas");

void UIPopup_BattlePassMission::SetData(int32_t missionGroup)
{
    const std::vector<std::string> missions = TableData::PassMissionTable::GetMissionDescList(missionGroup);
    m_rectBg->size.y = BG_SIZE + CELL_SZIE * static_cast<float>(missions.size());
    for (size_t i = 0; i < m_unitMission.size(); ++i) {
        m_unitMission[i]->SetActive(i < missions.size());
        if (i < missions.size())
            m_unitMission[i]->SetData(missions[i]);
    }
}
