#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The price of repairs at one controller level, by grade.
struct RepairCostRateProto {
    int32_t level = 0;
    int32_t unused = 0;
    float common = 0;
    float uncommon = 0;
    float rare = 0;
    float epic = 0;
    float legendary = 0;

    int32_t index() const { return 0; }

    // Returns the rates of the grades 1 to 5.
    std::array<float, 5> TypeCost() const { return {common, uncommon, rare, epic, legendary}; }

    FIELDS(RepairCostRateProto, (2, level), (3, unused), (4, common), (5, uncommon), (6, rare), (7, epic),
           (8, legendary))
};
} // namespace TAV::Table::Protocol
