#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// What a fighter says after a victory.
struct WinningLogProto {
    int32_t winningLogIndex = 0;
    int32_t unused = 0;
    int32_t characterIndex = 0;
    std::string winningLogNameTag;
    std::string winningLogVoice;

    int32_t index() const { return winningLogIndex; }

    FIELDS(WinningLogProto, (2, winningLogIndex), (3, unused), (4, characterIndex), (5, winningLogNameTag),
           (6, winningLogVoice))
};
} // namespace TAV::Table::Protocol
