#include "data/tables/system/MoveTargetTypeTable.h"

#include "data/model/rewards/ShortCutData.h"

namespace TableData {
// --- Nothing calls these yet ---

static bool LeadsToSubIndex(const GameData::ShortCutData& shortCut, int32_t subIndex)
{
    if (!shortCut.IsMultipleSubIndex())
        return shortCut.SubIndex() == subIndex;
    for (int32_t at = 0; at < shortCut.SubIndexSize(); ++at)
        if (shortCut.GetSubIndex(at) == subIndex)
            return true;
    return false;
}

const MoveTargetTypeProto* MoveTargetTypeTable::FindByShortCutData(const GameData::ShortCutData& shortCut)
{
    return Find([&](const Row& row) {
        return row.moveTargetType == shortCut.Type() && LeadsToSubIndex(shortCut, row.moveTargetValue);
    });
}
} // namespace TableData
