#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// The grades that a minted controller's sockets may have. Nothing reads these rows yet.
struct MintingSocketGradeProto {
    int32_t mintingSocketGradeIndex = 0;
    int32_t unused = 0;
    ControllerGradeType controllerGrade{};
    int32_t grade01Probability = 0;
    int32_t grade02Probability = 0;
    int32_t grade03Probability = 0;
    int32_t grade04Probability = 0;
    int32_t grade05Probability = 0;

    int32_t index() const { return mintingSocketGradeIndex; }

    bool Used() const { return unused == 0; }

    FIELDS(MintingSocketGradeProto, (2, mintingSocketGradeIndex), (3, unused), (4, controllerGrade),
           (5, grade01Probability), (6, grade02Probability), (7, grade03Probability), (8, grade04Probability),
           (9, grade05Probability))
};
} // namespace TAV::Table::Protocol
