#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/texts/ServerErrorMessageProto.h"

namespace TableData {
// Lists what the player reads for the error codes of the web API that WebResults.cpp doesn't handle, when the reply
// brings no message.
struct ServerErrorMessageTable : BaseTableList<ServerErrorMessageTable, ServerErrorMessageProto> {
    // Returns the empty text for an unknown code, and the general network error for a code whose tag has no text.
    static std::string GetMessage(int32_t resultCode);
};
} // namespace TableData
