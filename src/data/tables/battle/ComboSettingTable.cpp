#include "data/tables/battle/ComboSettingTable.h"

namespace TableData {
const ComboSettingProto* ComboSettingTable::FindByComboCount(int32_t combo, int32_t eventIndex)
{
    return FindLast([&](const Row& row) {
        return (eventIndex == 0 || row.characterEventSetIndex == eventIndex) && row.comboCount <= combo;
    });
}
} // namespace TableData
