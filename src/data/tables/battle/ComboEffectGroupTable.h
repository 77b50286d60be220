#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/battle/ComboEffectGroupProto.h"

namespace TableData {
// Lists what long combos are to add to a fighter. Nothing applies it yet. The rows keep the order of the file, in which
// a group's counts must rise.
struct ComboEffectGroupTable : BaseTableList<ComboEffectGroupTable, ComboEffectGroupProto> {
    static std::vector<const Row*> GetComboEffectGroupList(int32_t group)
    {
        return FindAll([&](const Row& row) { return row.comboEffecGroup == group; });
    }
};
} // namespace TableData
