#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The description tag of a move. Nothing reads these rows yet.
struct SkillDescriptionStringProto {
    std::string skillDescriptionStringTag;
    int32_t skillDescriptionStringIndex = 0;

    int32_t index() const { return skillDescriptionStringIndex; }

    FIELDS(SkillDescriptionStringProto, (3, skillDescriptionStringTag), (4, skillDescriptionStringIndex))
};
} // namespace TAV::Table::Protocol
