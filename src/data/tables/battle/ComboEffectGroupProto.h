#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// What a long combo is to add to a fighter. Nothing applies it yet.
struct ComboEffectGroupProto {
    int32_t comboEffectGroupIndex = 0;
    int32_t comboEffecGroup = 0;
    int32_t needCountCondition = 0; // the combo count from which it applies
    int32_t comboEffectStatIndex = 0;
    float addStatValue = 0;
    std::string comboEffectTextTag;
    int32_t announceGrade = 0;

    int32_t index() const { return 0; }

    // Nothing calls this yet.
    int32_t ComboEffectGroup() const { return comboEffecGroup; }

    FIELDS(ComboEffectGroupProto, (2, comboEffectGroupIndex), (3, comboEffecGroup), (4, needCountCondition),
           (5, comboEffectStatIndex), (6, addStatValue), (7, comboEffectTextTag), (8, announceGrade))
};
} // namespace TAV::Table::Protocol
