#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/MintingCostProto.h"

namespace TableData {
// Lists the prices of minting.
struct MintingCostTable : BaseTableList<MintingCostTable, MintingCostProto> {
    // Takes the grades of the two parents and how often each has minted. The order of the parents matters.
    static const Row* GetMintingCost(ControllerGradeType grade1, ControllerGradeType grade2, int32_t mint1,
                                     int32_t mint2);
};
} // namespace TableData
