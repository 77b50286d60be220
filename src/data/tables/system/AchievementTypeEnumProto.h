#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// How the operators' tools describe a kind of achievement. Nothing reads these rows yet.
struct AchievementTypeEnumProto {
    int32_t index = 0;
    int32_t unused = 0;
    std::string achievementTypeString;
    int32_t achievementTypeIndex = 0;
    std::string achievementTypeName;
    std::string substitutionProcessing;
    std::string achievementValue01;
    std::string achievementKey01;
    std::string achievementValue02;
    std::string achievementKey02;
    std::string achievementValue03;
    std::string achievementKey03;
    std::string achievementValue04;
    std::string achievementKey04;
    std::string needCount;
    std::string needCountKey;

    FIELDS(AchievementTypeEnumProto, (2, index), (3, unused), (4, achievementTypeString), (5, achievementTypeIndex),
           (6, achievementTypeName), (7, substitutionProcessing), (8, achievementValue01), (9, achievementKey01),
           (10, achievementValue02), (11, achievementKey02), (12, achievementValue03), (13, achievementKey03),
           (14, achievementValue04), (15, achievementKey04), (16, needCount), (17, needCountKey))
};
} // namespace TAV::Table::Protocol
