#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A hit sound by group and by what the fighter is made of. Nothing reads soundGroupNum, memberNum and groupRatio.
struct SoundGroupSettingProto {
    std::string soundGroupIndexString;
    int32_t soundGroupIndex = 0;
    std::string soundGroupNumString; // the group; its case counts in sounds for all materials
    int32_t soundGroupNum = 0;
    int32_t memberNum = 0;
    std::string soundResourcePath;
    int32_t groupRatio = 0;
    std::string criSoundResourcePath;
    std::string materialType; // empty = for all

    int32_t index() const { return soundGroupIndex; }

    FIELDS(SoundGroupSettingProto, (2, soundGroupIndexString), (3, soundGroupIndex), (4, soundGroupNumString),
           (5, soundGroupNum), (6, memberNum), (7, soundResourcePath), (8, groupRatio), (9, criSoundResourcePath),
           (10, materialType))
};
} // namespace TAV::Table::Protocol
