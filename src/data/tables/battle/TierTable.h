#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/battle/TierProto.h"

namespace TableData {
// Lists the tiers and their divisions, by rising rating.
struct TierTable : BaseTableList<TierTable, TierProto> {
    static const Row* GetTierTable(int32_t tier, int32_t division)
    {
        return Find([&](const Row& row) { return row.gradeTier == tier && row.gradeDivision == division; });
    }

    // Leaves out the division. A grade without a tier has its English name.
    static std::string GetGradeName(AccountTierGrade grade);

    // Nothing calls these yet.

    // Returns the highest tier that a rating reaches, or 0 when it reaches none.
    static int32_t GetTierIndex(int32_t rating);

    // Returns the empty text for an unknown tier.
    static std::string GetFullName(int32_t tierIndex);
};
} // namespace TableData
