#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/battle/ModeProto.h"

namespace TableData {
// Lists the modes that a player can enter.
struct ModeTable : BaseTableList<ModeTable, ModeProto> {
    using BaseTableList::Find;

    // Returns the first mode of a type, or null.
    static const Row* Find(ModeType type)
    {
        return Find([&](const Row& row) { return row.modeType == type; });
    }

    static std::vector<const Row*> UseModeList()
    {
        return FindAll([&](const Row& row) { return row.unused == 0; });
    }

    static const Row* UseFirstMode()
    {
        return Find([&](const Row& row) { return row.unused == 0; });
    }

    // Returns "-" for an unknown mode.
    static std::string GetName(int32_t modeIndex);

    // Returns each index once, also those of unused modes.
    static std::vector<int32_t> GetAllModeIndexList();
};
} // namespace TableData
