#pragma once
// Nothing uses these messages yet. Those in use are in data/messages/ShopMessages.h.
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
struct ShopSmartPackageConditionClearRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    std::vector<int32_t> SmartGroupIndexList;
    FIELDS_OF(ShopSmartPackageConditionClearRequest, WEBRequestBase, BattlePoint, SmartGroupIndexList)
};

// A package that the lobby offers.
struct ShopInAppLobby {
    int32_t InAppPackageIndex = 0, InAppPackageGroup = 0;
    bool IsNewGetGoods = false;
    int32_t ActivateTime = 0;
    int64_t GiveLimitDate = 0;
    FIELDS(ShopInAppLobby, (1, InAppPackageIndex), (2, InAppPackageGroup), (3, IsNewGetGoods), (4, ActivateTime),
           (5, GiveLimitDate))
};
} // namespace TAV::Vyr::Api::Protocol
