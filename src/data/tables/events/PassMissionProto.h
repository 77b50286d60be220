#pragma once
#include "core/text/StringFormatter.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A mission of a battle pass and the experience it gives.
struct PassMissionProto {
    int32_t passMissionIndex = 0;
    int32_t unused = 0;
    int32_t passMissionGroup = 0;
    int32_t missionType = 0; // 1 = a new day, 2 = a match, 3 = a victory
    std::string missionDesc;
    int32_t expValue = 0;

    int32_t index() const { return passMissionIndex; }

    std::string Desc() const { return FormatTag(missionDesc, expValue); }

    FIELDS(PassMissionProto, (2, passMissionIndex), (3, unused), (4, passMissionGroup), (5, missionType),
           (6, missionDesc), (7, expValue))
};
} // namespace TAV::Table::Protocol
