#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// The music of a screen or a moment.
struct BgmProto {
    int32_t bgmIndex = 0; // a BGMFileType
    std::string bgmIndexString;
    std::string bgmFileName;
    int32_t userSelectBGM = 0; // 1 = the lobby music that the player chose, if any

    int32_t index() const { return bgmIndex; }

    bool UseSelectBGM() const { return userSelectBGM == 1; }

    // Nothing calls this yet.
    BGMFileType eBgmType() const { return static_cast<BGMFileType>(bgmIndex); }

    FIELDS(BgmProto, (2, bgmIndex), (3, bgmIndexString), (4, bgmFileName), (5, userSelectBGM))
};
} // namespace TAV::Table::Protocol
