#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The behaviour of computer fighters of a group. Nothing reads these rows yet.
struct AiGroupProto {
    int32_t aiGroupIndex = 0;
    int32_t aiGrade = 0;
    std::string aiBaseNodeName;
    int32_t aiGroup = 0;
    float aiOperationValue = 0;
    std::string blackBoardTemplateName;

    int32_t index() const { return aiGroupIndex; }

    // Nothing calls this yet.
    float AIOperationValue() const { return aiOperationValue == 0 ? 0.2f : aiOperationValue; }

    FIELDS(AiGroupProto, (2, aiGroupIndex), (3, aiGrade), (4, aiBaseNodeName), (5, aiGroup), (6, aiOperationValue),
           (7, blackBoardTemplateName))
};
} // namespace TAV::Table::Protocol
