#include "data/tables/battle/GameInfoModeTable.h"

#include "battle/combat/managers/InGameManager.h"
#include "core/ids/tables.h"

namespace TableData {
void GameInfoModeTable::OnDataLoadFinished()
{
    m_values.clear();
    for (const Row& row : Rows())
        m_values.push_back({SettingValue(row.modeSetting1), SettingValue(row.modeSetting2)});
}

std::string_view GameInfoModeTable::GetString(GameInfoModeType key, std::string_view fallback)
{
    const Row* row = Find(static_cast<int32_t>(key));
    if (!row)
        return fallback;
    switch (InGameManager::ModeType) {
    case ModeType::Multi_SingleMatch: return row->modeSetting1;
    case ModeType::Multi_TeamMatch: return row->modeSetting2;
    default: return {};
    }
}

const SettingValue& GameInfoModeTable::Parsed(GameInfoModeType key)
{
    const GameInfoModeTable& table = Instance();
    const int32_t position = table.m_positions.Find(static_cast<int32_t>(key));
    if (position == RowIndex::Missing)
        return SettingValue::None;
    switch (InGameManager::ModeType) {
    case ModeType::Multi_SingleMatch: return table.m_values[position].singleMatch;
    case ModeType::Multi_TeamMatch: return table.m_values[position].teamMatch;
    default: return SettingValue::None;
    }
}
} // namespace TableData
