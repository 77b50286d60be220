#pragma once
#include "core/ids.h"
#include "core/ids/lobby.h"
#include "core/time/DateTimeExts.h"

#include <string>

// One running event, as the event popup lists it.
struct EventPageTabData {
    // The index of the row in the event page table.
    int32_t Index = 0;

    std::string Name;
    EventPageType Type = EventPageType::None;

    // The event's index in the table of its type.
    int32_t EventIndex = 0;

    NewMarkUIType NewMarkType{};
    DateTime CloseTime = DateTimeExts::kZeroTime;
    bool IsHideTabRemainTime = false;

    // Is set for a personal attendance, which has no close time.
    bool IsHidePageRemainTime = false;

    bool IsSelect = false;
};
