#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The description tag of a fighter. Nothing reads these rows yet.
struct CharacterDescriptionProto {
    int32_t characterDescriptionIndex = 0;
    std::string characterDescriptionTag;

    int32_t index() const { return characterDescriptionIndex; }

    FIELDS(CharacterDescriptionProto, (2, characterDescriptionIndex), (3, characterDescriptionTag))
};
} // namespace TAV::Table::Protocol
