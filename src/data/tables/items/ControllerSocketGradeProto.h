#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A grade of controller sockets. Nothing reads socketGradeImage.
struct ControllerSocketGradeProto {
    int32_t controllerSocketGradeIndex = 0;
    int32_t unused = 0;
    int32_t socketGrade = 0;
    std::string socketGradeImage;
    std::string socketGradeName;
    int32_t addBonusStatRate = 0; // in 1/10000

    int32_t index() const { return controllerSocketGradeIndex; }

    bool Used() const { return unused == 0; }

    std::string Name() const;

    // Returns the share by which the socket raises its jewel's stat.
    float AddBonusStatRate() const { return addBonusStatRate / 10000.0f; }

    FIELDS(ControllerSocketGradeProto, (2, controllerSocketGradeIndex), (3, unused), (4, socketGrade),
           (5, socketGradeImage), (6, socketGradeName), (7, addBonusStatRate))
};
} // namespace TAV::Table::Protocol
