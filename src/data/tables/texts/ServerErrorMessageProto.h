#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// What the player reads when the web API answers with an error code. It counts only for a code that WebResults.cpp
// doesn't handle, and only when the reply brings no message.
struct ServerErrorMessageProto {
    int32_t serverErrorCode = 0;
    std::string serverErrorMessageStringTag; // {0} in the text is the code

    int32_t index() const { return serverErrorCode; }

    FIELDS(ServerErrorMessageProto, (2, serverErrorCode), (3, serverErrorMessageStringTag))
};
} // namespace TAV::Table::Protocol
