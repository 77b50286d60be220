#pragma once
// Nothing uses these messages yet. Those in use are in data/messages/HistoryMessages.h.
#include "data/messages/MessageBase.h"

struct MatchReplayRequest : WEBAPI::WEBRequestBase {
    std::string fileName;
    FIELDS_OF(MatchReplayRequest, WEBRequestBase, fileName)
};
