#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A text of the operators' tools. Nothing reads these rows yet.
struct AdminToolLocalProto {
    int32_t adminToolLocalIndex = 0;
    std::string adminToolLocalMsgStringTag;
    std::string adminToolLocalMsgStringLocalKor;

    FIELDS(AdminToolLocalProto, (2, adminToolLocalIndex), (3, adminToolLocalMsgStringTag),
           (4, adminToolLocalMsgStringLocalKor))
};
} // namespace TAV::Table::Protocol
