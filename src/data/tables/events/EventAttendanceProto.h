#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A board of gifts for the days of an event. Nothing reads these rows yet.
struct EventAttendanceProto {
    int32_t eventAttendanceIndex = 0;
    std::string eventAttendanceIndexString;
    int32_t eventGroup = 0;
    int64_t eventStartTime = 0;
    int64_t eventEndTime = 0;
    std::string atlasName;
    std::string imageName;
    int32_t accountType = 0;
    std::string attendanceRewardGroupIndexString;
    int32_t attendanceRewardGroup = 0;
    std::string eventAttendanceNameTag;
    int32_t eventType = 0;
    int32_t evnetAttendanceDayCount = 0;
    int64_t eventExtraEndTime = 0;
    std::string eventAttendanceBg;
    int32_t eventAttendaceColumn = 0;
    int32_t attendanceType = 0;
    int32_t attendanceRepeat = 0;
    int32_t popupType = 0;
    int32_t failureRewardGroup = 0;
    int32_t sortOrder = 0;
    std::string eventAttendanceDescriptionTag;
    std::string eventAttendanceDescription2Tag;
    int32_t showSchedule = 0;
    std::string titleText1Tag;
    std::string finalRewardTag;
    std::string titleColor;
    int32_t showReturnUserUi = 0;
    int64_t userTypeTimeLimitStartTime = 0;
    std::string eventAttendanceNameTag2;
    int32_t showUiType = 0;

    int32_t index() const { return eventAttendanceIndex; }

    // Nothing calls these yet.

    bool IsShowSchedule() const { return showSchedule == 1; }

    std::string FinalRewardTitleText() const;

    FIELDS(EventAttendanceProto, (2, eventAttendanceIndex), (3, eventAttendanceIndexString), (4, eventGroup),
           (5, eventStartTime), (6, eventEndTime), (7, atlasName), (8, imageName), (9, accountType),
           (11, attendanceRewardGroupIndexString), (12, attendanceRewardGroup), (13, eventAttendanceNameTag),
           (14, eventType), (15, evnetAttendanceDayCount), (16, eventExtraEndTime), (17, eventAttendanceBg),
           (18, eventAttendaceColumn), (20, attendanceType), (21, attendanceRepeat), (22, popupType),
           (24, failureRewardGroup), (25, sortOrder), (26, eventAttendanceDescriptionTag),
           (27, eventAttendanceDescription2Tag), (28, showSchedule), (29, titleText1Tag), (37, finalRewardTag),
           (38, titleColor), (39, showReturnUserUi), (40, userTypeTimeLimitStartTime), (41, eventAttendanceNameTag2),
           (42, showUiType))
};
} // namespace TAV::Table::Protocol
