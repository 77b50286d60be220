#pragma once
// attendance/...: the attendance boards. Sent by AccountCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

// The state of an attendance board.
struct AttendanceInfo {
    int32_t attendanceIndex = 0;
    int64_t attendanceTime = 0;
    int32_t stepCount = 0;
    std::string rewardIndexList;
    FIELDS(AttendanceInfo, attendanceIndex, attendanceTime, stepCount, rewardIndexList)
};

// attendance/list
struct AttendanceListResponse : WEBAPI::WEBResponseBase {
    std::vector<AttendanceInfo> attendanceInfoList;
    FIELDS_OF(AttendanceListResponse, WEBResponseBase, attendanceInfoList)
};

// attendance/reward
struct AttendacneRewardRequest : WEBAPI::WEBRequestBase {
    int32_t attendanceIndex = 0, attendanceRewardIndex = 0;
    FIELDS_OF(AttendacneRewardRequest, WEBRequestBase, attendanceIndex, attendanceRewardIndex)
};

struct AttendanceRewardResponse : WEBAPI::WEBResponseBase {
    std::optional<AttendanceInfo> attendanceInfo;
    std::vector<api::RewardContents> rewardPostList;
    FIELDS_OF(AttendanceRewardResponse, WEBResponseBase, attendanceInfo, rewardPostList)
};
