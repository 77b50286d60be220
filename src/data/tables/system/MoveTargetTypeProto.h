#pragma once
#include "core/ids.h"
#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
// A jump to another screen. Nothing reads these rows yet.
struct MoveTargetTypeProto {
    int32_t moveTargetTypeIndex = 0;
    int32_t slotType = 0;
    std::string moveTargetCategoryStringTag;
    std::string moveTargetNameTag;
    ShortCutType moveTargetType{};
    int32_t moveTargetValue = 0;
    std::string moveTargetDescriptionTag;

    int32_t index() const { return moveTargetTypeIndex; }

    // Nothing calls these yet.

    std::string CategoryName() const { return FormatTag(moveTargetCategoryStringTag); }

    std::string CategoryDesc() const { return FormatTag(moveTargetNameTag); }

    std::string Difficulty() const { return FormatTag(moveTargetDescriptionTag); }

    FIELDS(MoveTargetTypeProto, (2, moveTargetTypeIndex), (3, slotType), (4, moveTargetCategoryStringTag),
           (5, moveTargetNameTag), (6, moveTargetType), (7, moveTargetValue), (8, moveTargetDescriptionTag))
};
} // namespace TAV::Table::Protocol
