#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/system/MoveTargetTypeProto.h"

namespace GameData {
class ShortCutData;
}

namespace TableData {
// Describes the places that a shortcut can jump to. Nothing reads this table yet.
struct MoveTargetTypeTable : BaseTableList<MoveTargetTypeTable, MoveTargetTypeProto> {
    // A shortcut with several sub-indexes matches a row with any of them. Returns null when no row matches.
    static const Row* FindByShortCutData(const GameData::ShortCutData& shortCut);
};
} // namespace TableData
