#include "data/tables/battle/AiGroupTable.h"

#include "core/diagnostics/NotBuilt.h"

namespace TableData {
const AiGroupProto* AiGroupTable::Find(int32_t group)
{
    const int32_t grade = NotBuilt("MyInfo::GetAIGroupGrade", 0);
    return Find([&](const Row& row) { return row.aiGroup == group && (grade < 1 || row.aiGrade == grade); });
}
} // namespace TableData
