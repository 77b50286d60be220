#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/battle/ComboSettingProto.h"

namespace TableData {
// Lists the grades of the combo counter.
struct ComboSettingTable : BaseTableList<ComboSettingTable, ComboSettingProto> {
    // Returns the last grade of an event set that the combo reaches, or null. Event set 0 stands for any.
    static const Row* FindByComboCount(int32_t combo, int32_t eventIndex);
};
} // namespace TableData
