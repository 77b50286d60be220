#include "data/tables/battle/AiGroupTable.h"

#include "data/model/account/MyInfo.h"

namespace TableData {
// --- Nothing calls these yet ---

const AiGroupProto* AiGroupTable::Find(int32_t group)
{
    const int32_t grade = MyInfo::Instance()->GetAIGroupGrade();
    return Find([&](const Row& row) { return row.aiGroup == group && (grade < 1 || row.aiGrade == grade); });
}
} // namespace TableData
