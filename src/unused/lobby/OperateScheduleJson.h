#pragma once
#include "core/ids.h"
#include "engine/base/Fields.h"

// The time rule of a schedule, in the JSON form of a schedule list.
struct OperateScheduleDataJson {
    std::vector<int32_t> subGroup;
    int32_t offOnSched = 0;
    std::vector<int32_t> weekely;
    std::vector<std::vector<int32_t>> hourly;
    int64_t startTs = 0; // s since 1970
    int64_t endTs = 0;   // s since 1970
    int32_t offset = 0;  // s
    FIELDS(OperateScheduleDataJson, subGroup, offOnSched, weekely, hourly, startTs, endTs, offset)
};

// One schedule in the JSON form. The members bear the short names of its keys.
struct OperateScheduleJson {
    EOperateCategory category() const { return static_cast<EOperateCategory>(c); }

    int32_t subCategory() const { return sc; }

    int32_t dataIndex() const { return i; }

    int32_t c = 0;
    int32_t sc = 0;
    int32_t i = 0;
    OperateScheduleDataJson data;
    FIELDS(OperateScheduleJson, c, sc, i, data)
};

// A list of schedules in the JSON form.
struct OperateScheduleJsonResponse {
    std::vector<OperateScheduleJson> schedules;
    FIELDS(OperateScheduleJsonResponse, schedules)
};
