#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/system/BgmProto.h"

namespace TableData {
// Lists the music of the screens and of the moments of a fight.
struct BgmTable : BaseTableList<BgmTable, BgmProto> {
    // Returns the path of the music, which may be the one that the player chose for the lobby. The path is empty when
    // there is no music.
    static std::string GetBGMFileName(BGMFileType type);
};
} // namespace TableData
