#pragma once
// Nothing uses these messages yet. Those in use are in data/messages/SessionMessages.h.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
// session/agree
struct AgreeRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    std::string DeviceId;
    FIELDS_OF(AgreeRequest, WEBRequestBase, BattlePoint, DeviceId)
};
} // namespace TAV::Vyr::Api::Protocol

struct RefereeSession : WEBAPI::WEBRequestBase {
    std::string lang;
    FIELDS_OF(RefereeSession, WEBRequestBase, lang)
};

namespace TAV::Vyr::Api::Protocol {
struct SessionStartResponse_Referee : WEBAPI::WEBResponseBase {
    int64_t ServerUtcTime = 0;
    int32_t ServerZoneOffset = 0;
    std::optional<TableSecurity> SecurityDataTable;
    std::optional<TableSecurity> SecurityLocalizing;
    FIELDS_OF(SessionStartResponse_Referee, WEBResponseBase, ServerUtcTime, ServerZoneOffset, SecurityDataTable,
              SecurityLocalizing)
};
} // namespace TAV::Vyr::Api::Protocol

struct CheckWhiteListRequest : WEBAPI::WEBRequestBase {
    std::string targetAccountId;
    FIELDS_OF(CheckWhiteListRequest, WEBRequestBase, targetAccountId)
};

struct CheckWhiteListResponse : WEBAPI::WEBResponseBase {
    int32_t isWhiteList = 0;
    FIELDS_OF(CheckWhiteListResponse, WEBResponseBase, isWhiteList)
};

struct SessionPCAuthRequest : WEBAPI::WEBRequestBase {
    std::string id, pw, deviceKey;
    FIELDS_OF(SessionPCAuthRequest, WEBRequestBase, id, pw, deviceKey)
};

struct SessionPCAuthResponse : WEBAPI::WEBResponseBase {
    std::string resultData, country, commonLog;
    FIELDS_OF(SessionPCAuthResponse, WEBResponseBase, resultData, country, commonLog)
};
