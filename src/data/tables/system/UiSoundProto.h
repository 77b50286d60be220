#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A sound of the user interface.
struct UiSoundProto {
    int32_t uiSoundIndex = 0; // a UISoundFileType
    int32_t uiSoundType = 0;
    std::string uiSoundName;
    std::string uiSoundPath;

    int32_t index() const { return uiSoundIndex; }

    FIELDS(UiSoundProto, (2, uiSoundIndex), (3, uiSoundType), (4, uiSoundName), (5, uiSoundPath))
};
} // namespace TAV::Table::Protocol
