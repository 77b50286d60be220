#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A revision of a fighter: the template and the growth that replays of that time need. Nothing reads the skill set.
struct CharacterRevisionProto {
    int32_t characterRevisionIndex = 0;
    int32_t unused = 0;
    int32_t characterIndex = 0;
    int32_t revision = 0;
    int32_t characterGrowthGroup = 0;
    std::string characterTemplate; // bundle path
    int32_t characterSkillSetIndex = 0;

    int32_t index() const { return characterRevisionIndex; }

    FIELDS(CharacterRevisionProto, (2, characterRevisionIndex), (3, unused), (4, characterIndex), (5, revision),
           (6, characterGrowthGroup), (7, characterTemplate), (8, characterSkillSetIndex))
};
} // namespace TAV::Table::Protocol
