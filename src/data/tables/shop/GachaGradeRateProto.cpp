#include "data/tables/shop/GachaGradeRateProto.h"

namespace TAV::Table::Protocol {
// --- Nothing calls these yet ---

std::array<float, 6> GachaGradeRateProto::GradeRate() const
{
    return {gachaGrade1Probability / 1000.0f, gachaGrade2Probability / 1000.0f, gachaGrade3Probability / 1000.0f,
            gachaGrade4Probability / 1000.0f, gachaGrade5Probability / 1000.0f, gachaGrade6Probability / 1000.0f};
}
} // namespace TAV::Table::Protocol
