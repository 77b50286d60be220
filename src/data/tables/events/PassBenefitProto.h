#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A line in the list of what the paid track of a battle pass brings. Nothing applies its value.
struct PassBenefitProto {
    int32_t passBenefitIndex = 0;
    int32_t unused = 0;
    int32_t passBenefitGroup = 0;
    int32_t passBenefitType = 0;
    int32_t passBenefitValue = 0; // hundredths of a percent, or a whole number for type 5
    std::string passBenefitNameString;

    int32_t index() const { return passBenefitIndex; }

    // The description of the benefit, with its value filled in.
    std::string BenefitName() const;

    FIELDS(PassBenefitProto, (2, passBenefitIndex), (3, unused), (4, passBenefitGroup), (5, passBenefitType),
           (6, passBenefitValue), (7, passBenefitNameString))
};
} // namespace TAV::Table::Protocol
