#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The grade picture and sound that a combo count reaches. The indexes 101 to 103 also choose an effect and a size;
// nothing reads imageScale.
struct ComboSettingProto {
    int32_t comboSettingIndex = 0;
    int32_t comboCount = 0; // from which it applies
    std::string atlasName;
    std::string imageName;
    int32_t imageScale = 0;
    std::string soundResourcePath;
    int32_t characterEventSetIndex = 0;

    int32_t index() const { return comboSettingIndex; }

    const std::string& spriteName() const { return imageName; }

    const std::string& soundFileName() const { return soundResourcePath; }

    FIELDS(ComboSettingProto, (2, comboSettingIndex), (3, comboCount), (4, atlasName), (5, imageName), (6, imageScale),
           (7, soundResourcePath), (9, characterEventSetIndex))
};
} // namespace TAV::Table::Protocol
