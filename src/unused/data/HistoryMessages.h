#pragma once
#include "data/messages/MessageBase.h"

struct MatchReplayRequest : WEBAPI::WEBRequestBase {
    std::string fileName;
    FIELDS_OF(MatchReplayRequest, WEBRequestBase, fileName)
};
