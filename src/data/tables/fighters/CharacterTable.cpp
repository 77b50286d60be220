#include "data/tables/fighters/CharacterTable.h"

namespace TableData {
std::string CharacterTable::GetName(int32_t index)
{
    const Row* row = Find(index);
    return row ? row->name() : "-";
}

std::string CharacterTable::GetShortName(int32_t index)
{
    const Row* row = Find(index);
    return row ? row->shortName() : "-";
}
} // namespace TableData
