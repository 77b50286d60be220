#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The name tags of a fighter. Nothing reads these rows yet.
struct CharacterNameProto {
    int32_t characterNameIndex = 0;
    std::string characterNameTag;
    std::string characterNameEngTag;
    std::string characterShortNameTag;

    int32_t index() const { return characterNameIndex; }

    FIELDS(CharacterNameProto, (2, characterNameIndex), (3, characterNameTag), (4, characterNameEngTag),
           (5, characterShortNameTag))
};
} // namespace TAV::Table::Protocol
