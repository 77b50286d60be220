#pragma once
#include "data/messages/MessageBase.h"

// A controller request that has no parameters of its own.
struct ControllerItemRequest : WEBAPI::WEBRequestBase {
    FIELDS_OF(ControllerItemRequest, WEBRequestBase)
};
