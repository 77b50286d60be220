#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/CharacterNameProto.h"

namespace TableData {
// Lists the name tags of the fighters. The look-ups mind letter case. Nothing reads this table yet.
struct CharacterNameTable : BaseTableList<CharacterNameTable, CharacterNameProto> {
    static const Row* FindByNameTag(std::string_view nameTag)
    {
        return Find([&](const Row& row) { return row.characterNameTag == nameTag; });
    }

    static const Row* FindByShortNameTag(std::string_view nameTag)
    {
        return Find([&](const Row& row) { return row.characterShortNameTag == nameTag; });
    }
};
} // namespace TableData
