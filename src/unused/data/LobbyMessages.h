#pragma once
// Nothing uses these messages yet. Those in use are in data/messages/LobbyMessages.h.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"
#include "unused/data/CommonRecords.h"

namespace TAV::Vyr::Api::Protocol {
// player/dailyRenew
struct DailyRenewRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    std::vector<std::string> TagCode;
    FIELDS_OF(DailyRenewRequest, WEBRequestBase, BattlePoint, TagCode)
};

struct PollRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    int64_t ClientTick = 0;
    std::string PollHash, PollCateg;
    std::vector<int32_t> PollDatas;
    FIELDS_OF(PollRequest, WEBRequestBase, BattlePoint, ClientTick, PollHash, PollCateg, PollDatas)
};

struct PollResponse : WEBAPI::WEBResponseBase {
    std::vector<OperateSchedule> DownloadScheduleList;
    std::vector<GachaRateUpSchedule> gachaRateUpScheduleList;
    std::string OptionalData, ApiCall, PollHash;
    int64_t ClientTick = 0, ServerTime = 0;
    FIELDS_OF(PollResponse, WEBResponseBase, DownloadScheduleList, gachaRateUpScheduleList, OptionalData, ApiCall,
              PollHash, ClientTick, ServerTime)
};
} // namespace TAV::Vyr::Api::Protocol
