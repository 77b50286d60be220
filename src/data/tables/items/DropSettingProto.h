#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// What a beaten opponent drops. Nothing reads these rows yet.
struct DropSettingProto {
    int32_t dropSettingIndex = 0;
    std::string dropSettingIndexString;
    int32_t dropGrade = 0;
    int32_t monsterType = 0;
    int32_t goldRatio = 0;
    int32_t goldArrayCount = 0;
    int32_t goldAmountRange = 0;
    int32_t goldObjectMin = 0;
    int32_t goldObjectMax = 0;
    std::string objectResourcePath;
    float dropItemGetDistance = 0;

    FIELDS(DropSettingProto, (2, dropSettingIndex), (3, dropSettingIndexString), (4, dropGrade), (5, monsterType),
           (6, goldRatio), (7, goldArrayCount), (8, goldAmountRange), (9, goldObjectMin), (10, goldObjectMax),
           (11, objectResourcePath), (12, dropItemGetDistance))
};
} // namespace TAV::Table::Protocol
