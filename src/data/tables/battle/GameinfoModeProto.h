#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A rule of the fight as text, with a value for each kind of match.
struct GameinfoModeProto {
    int32_t gameinfoModeIndex = 0;
    std::string gameinfoModeIndexString;
    int32_t unused = 0;
    std::string modeSetting1; // in single matches
    std::string modeSetting2; // in team matches

    // Nothing reads these three.
    std::string modeSetting3;
    std::string modeSetting4;
    std::string modeSetting5;

    int32_t index() const { return gameinfoModeIndex; }

    FIELDS(GameinfoModeProto, (2, gameinfoModeIndex), (3, gameinfoModeIndexString), (4, unused), (5, modeSetting1),
           (6, modeSetting2), (7, modeSetting3), (8, modeSetting4), (9, modeSetting5))
};
} // namespace TAV::Table::Protocol
