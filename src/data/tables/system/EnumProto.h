#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A value list of the operators' tools. Nothing reads these rows yet.
struct EnumProto {
    int32_t enumIndex = 0;
    int32_t unused = 0;
    std::string enumString;
    int32_t enumType = 0;
    std::string enumName;
    std::string enumDesc;

    FIELDS(EnumProto, (2, enumIndex), (3, unused), (4, enumString), (5, enumType), (6, enumName), (7, enumDesc))
};
} // namespace TAV::Table::Protocol
