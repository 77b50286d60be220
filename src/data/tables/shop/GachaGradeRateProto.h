#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// How likely a gacha gives each grade. Nothing reads these rows yet.
struct GachaGradeRateProto {
    int32_t gachaGradeRateIndex = 0;
    int32_t unused = 0;
    int32_t gachaGrade1Probability = 0; // in 1/1000, like all
    int32_t gachaGrade2Probability = 0;
    int32_t gachaGrade3Probability = 0;
    int32_t gachaGrade4Probability = 0;
    int32_t gachaGrade5Probability = 0;
    int32_t gachaGrade6Probability = 0;

    int32_t index() const { return gachaGradeRateIndex; }

    // Returns the rates of the grades 1 to 6. Nothing calls this yet.
    std::array<float, 6> GradeRate() const;

    FIELDS(GachaGradeRateProto, (2, gachaGradeRateIndex), (3, unused), (4, gachaGrade1Probability),
           (5, gachaGrade2Probability), (6, gachaGrade3Probability), (7, gachaGrade4Probability),
           (8, gachaGrade5Probability), (9, gachaGrade6Probability))
};
} // namespace TAV::Table::Protocol
