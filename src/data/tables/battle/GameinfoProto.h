#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A pair of values by key. Nothing reads these rows yet.
struct GameinfoProto {
    std::string value1;
    std::string value2;
    int32_t gameinfoIndex = 0;
    std::string gameinfoIndexString;

    FIELDS(GameinfoProto, (4, value1), (5, value2), (6, gameinfoIndex), (7, gameinfoIndexString))
};
} // namespace TAV::Table::Protocol
