#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// What the player reads when the web API answers with an error code.
struct ServerErrorMessageProto {
    int32_t serverErrorCode = 0;
    std::string serverErrorMessageStringTag; // {0} in the text is the code

    int32_t index() const { return serverErrorCode; }

    FIELDS(ServerErrorMessageProto, (2, serverErrorCode), (3, serverErrorMessageStringTag))
};
} // namespace TAV::Table::Protocol
