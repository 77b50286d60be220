#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// What minting a controller from two others costs.
struct MintingCostProto {
    int32_t mintingCostIndex = 0;
    int32_t unused = 0;
    ControllerGradeType controller1Grade{};
    ControllerGradeType controller2Grade{};
    int32_t controller01 = 0;
    int32_t controller02 = 0;
    int32_t priceType1 = 0;
    float priceType1Value = 0;
    int32_t priceType2 = 0;
    float priceType2Value = 0;

    int32_t index() const { return mintingCostIndex; }

    FIELDS(MintingCostProto, (2, mintingCostIndex), (3, unused), (4, controller1Grade), (5, controller2Grade),
           (6, controller01), (7, controller02), (8, priceType1), (9, priceType1Value), (10, priceType2),
           (11, priceType2Value))
};
} // namespace TAV::Table::Protocol
