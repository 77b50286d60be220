#pragma once
// Nothing uses these messages yet. Those in use are in data/messages/ControllerMessages.h.
#include "data/messages/MessageBase.h"

// A controller request that has no parameters of its own.
struct ControllerItemRequest : WEBAPI::WEBRequestBase {
    FIELDS_OF(ControllerItemRequest, WEBRequestBase)
};
