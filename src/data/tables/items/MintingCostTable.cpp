#include "data/tables/items/MintingCostTable.h"

namespace TableData {
const MintingCostProto* MintingCostTable::GetMintingCost(ControllerGradeType grade1, ControllerGradeType grade2,
                                                         int32_t mint1, int32_t mint2)
{
    return Find([&](const Row& row) {
        return row.controller1Grade == grade1 && row.controller2Grade == grade2 && row.controller01 == mint1 &&
               row.controller02 == mint2;
    });
}
} // namespace TableData
