#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A box with a controller inside, and the grades it may have.
struct ControllerBoxProto {
    int32_t controllerBoxIndex = 0;
    int32_t unused = 0;
    ControllerGradeType boxGrade{};
    std::string boxGradeName;
    std::string boxThumbnail;
    int32_t getControllerGrade01Probability = 0;
    int32_t getControllerGrade02Probability = 0;
    int32_t getControllerGrade03Probability = 0;
    int32_t getControllerGrade04Probability = 0;
    int32_t getControllerGrade05Probability = 0;

    int32_t index() const { return controllerBoxIndex; }

    bool Used() const { return unused == 0; }

    std::string Name() const;

    FIELDS(ControllerBoxProto, (2, controllerBoxIndex), (3, unused), (4, boxGrade), (5, boxGradeName),
           (6, boxThumbnail), (7, getControllerGrade01Probability), (8, getControllerGrade02Probability),
           (9, getControllerGrade03Probability), (10, getControllerGrade04Probability),
           (11, getControllerGrade05Probability))
};
} // namespace TAV::Table::Protocol
