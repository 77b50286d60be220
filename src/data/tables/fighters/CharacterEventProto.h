#pragma once
#include "core/ids.h"
#include "core/text/StringDefine.h"

namespace TAV::Table::Protocol {
// How a group of fighters presents a moment of the fight. Nothing reads the condition and the stage.
struct CharacterEventProto {
    int32_t characterEventIndex = 0;
    int32_t characterEventGroupIndex = 0;
    CharacterEventType characterEventType{};
    std::string characterEventResource;
    int32_t characterEventConditionType = 0;
    int32_t characterEventConditionTypeValue = 0;
    int32_t resourceMapIndex = 0;
    int32_t characterEventSetIndex = 0; // groups of one set share what they lack

    int32_t index() const { return characterEventIndex; }

    std::string EventResourcePath() const { return StringDefine::GetResourcePathByCountry(characterEventResource); }

    // Nothing calls this yet.
    bool LockRotation() const { return characterEventSetIndex == 3000 || characterEventSetIndex == 4000; }

    FIELDS(CharacterEventProto, (2, characterEventIndex), (3, characterEventGroupIndex), (4, characterEventType),
           (5, characterEventResource), (6, characterEventConditionType), (7, characterEventConditionTypeValue),
           (8, resourceMapIndex), (9, characterEventSetIndex))
};
} // namespace TAV::Table::Protocol
