#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// The grades that a minted controller may have. Nothing reads these rows yet.
struct MintingGradeProto {
    int32_t mintingGradeIndex = 0;
    int32_t unused = 0;
    ControllerGradeType parentController01Grade{};
    ControllerGradeType parentController02Grade{};
    int32_t needScrollCount = 0;
    int32_t getBoxGrade01Probability = 0;
    int32_t getBoxGrade02Probability = 0;
    int32_t getBoxGrade03Probability = 0;
    int32_t getBoxGrade04Probability = 0;
    int32_t getBoxGrade05Probability = 0;

    int32_t index() const { return mintingGradeIndex; }

    bool Used() const { return unused == 0; }

    FIELDS(MintingGradeProto, (2, mintingGradeIndex), (3, unused), (4, parentController01Grade),
           (5, parentController02Grade), (6, needScrollCount), (7, getBoxGrade01Probability),
           (8, getBoxGrade02Probability), (9, getBoxGrade03Probability), (10, getBoxGrade04Probability),
           (11, getBoxGrade05Probability))
};
} // namespace TAV::Table::Protocol
