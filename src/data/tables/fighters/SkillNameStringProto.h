#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The name tag of a move. Nothing reads these rows yet.
struct SkillNameStringProto {
    int32_t skillNameStringIndex = 0;
    std::string skillNameStringTag;

    int32_t index() const { return skillNameStringIndex; }

    FIELDS(SkillNameStringProto, (2, skillNameStringIndex), (3, skillNameStringTag))
};
} // namespace TAV::Table::Protocol
