#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/PassBenefitProto.h"

namespace TableData {
// Lists what the paid track of a pass grants besides its rewards.
struct PassBenefitTable : BaseTableList<PassBenefitTable, PassBenefitProto> {
    static std::vector<const Row*> GetPassBenefitList(int32_t group)
    {
        return FindAll([&](const Row& row) { return row.passBenefitGroup == group; });
    }
};
} // namespace TableData
