/*
 * Declares plain records about attendance and the response that carries two of them,
 * AttendanceReward and AttendanceFailureReward. The records give each field a number, while the
 * response lists its members by name after its base.
 */
#pragma once
// Nothing uses these messages yet. Those in use are in data/messages/AttendanceMessages.h.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
// The state of an attendance reward.
struct AttendanceReward {
    int32_t AttendanceRewardGroup = 0, GiveTime = 0, LastGiveTime = 0;
    int64_t RegDate = 0;
    int32_t RewardGetFlag = 0, AttendanceIndex = 0;
    // Numbers belong to one record and don't carry over: AttendanceIndex is 6 here but 1 in the
    // other two records.
    FIELDS(AttendanceReward, (1, AttendanceRewardGroup), (2, GiveTime), (3, LastGiveTime), (4, RegDate),
           (5, RewardGetFlag), (6, AttendanceIndex))
};

// What a missed attendance gives.
struct AttendanceFailureReward {
    int32_t AttendanceIndex = 0, AttendanceRewardGroup = 0, RewardFlag = 0;
    std::vector<RewardContents> RewardList;
    FIELDS(AttendanceFailureReward, (1, AttendanceIndex), (2, AttendanceRewardGroup), (3, RewardFlag), (4, RewardList))
};

struct AttendanceInfoResponse : WEBAPI::WEBResponseBase {
    // Optional, so that a missing record can be told from one whose numbers are all 0. The two
    // lists are simply empty when there is nothing to tell.
    std::optional<AttendanceReward> DailyAttendanceAccumulate;
    std::vector<AttendanceReward> EventAttendanceList;
    std::vector<AttendanceFailureReward> FailureRewardList;
    FIELDS_OF(AttendanceInfoResponse, WEBResponseBase, DailyAttendanceAccumulate, EventAttendanceList,
              FailureRewardList)
};

// A day of attendance.
struct AttendanceInfo {
    int32_t AttendanceIndex = 0, AttendanceRewardGroup = 0, GiveTime = 0;
    // Both dates take 64 bits, whereas GiveTime has 32.
    int64_t AttendanceDate = 0, BeforeAttendanceDate = 0;
    int32_t RewardGetFlag = 0;
    FIELDS(AttendanceInfo, (1, AttendanceIndex), (2, AttendanceRewardGroup), (3, GiveTime), (4, AttendanceDate),
           (5, BeforeAttendanceDate), (6, RewardGetFlag))
};
} // namespace TAV::Vyr::Api::Protocol
