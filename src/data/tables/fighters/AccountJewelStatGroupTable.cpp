#include "data/tables/fighters/AccountJewelStatGroupTable.h"

#include "core/text/StringEnum.h"

namespace TableData {
std::string AccountJewelStatGroupTable::GetStatName(int32_t index)
{
    const Row* row = Find(index);
    return row ? StringEnum::GetStringValue(row->statType, true) : "-";
}
} // namespace TableData
