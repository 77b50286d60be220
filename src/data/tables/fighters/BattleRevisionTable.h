#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/BattleRevisionProto.h"

namespace TableData {
// Lists the revisions of the fight's rules. The last row is the current one.
struct BattleRevisionTable : BaseTableList<BattleRevisionTable, BattleRevisionProto> {
    // Whether a replay of this version can be played. Without rows, none can.
    static bool CheckPlayableVersion(int32_t version)
    {
        return !Iter().empty() && Iter().back().replayVersion == version;
    }
};
} // namespace TableData
