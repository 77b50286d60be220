#pragma once
#include "core/time/DateTime.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// An event that asks for the achievements of a group.
struct EventAchievementProto {
    int32_t eventAchievementIndex = 0;
    int32_t unused = 0;
    std::string startDateTimeText;
    int64_t startDateTime = 0;
    std::string endDateTimeText;
    int64_t endDateTime = 0;
    std::string eventName;
    std::string eventDesc;
    std::string eventBG;
    int32_t helpIndex = 0;
    int32_t achievementGroupIndex = 0;

    int32_t index() const { return eventAchievementIndex; }

    std::string Name() const;
    std::string Desc() const;
    DateTime OpenTime() const;
    DateTime CloseTime() const;
    bool IsOpen() const;

    FIELDS(EventAchievementProto, (2, eventAchievementIndex), (3, unused), (4, startDateTimeText), (5, startDateTime),
           (6, endDateTimeText), (7, endDateTime), (8, eventName), (9, eventDesc), (10, eventBG), (11, helpIndex),
           (12, achievementGroupIndex))
};
} // namespace TAV::Table::Protocol
