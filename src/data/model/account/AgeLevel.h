#pragma once
#include "core/ids.h"
#include "core/ids/purchase.h"
#include "core/time/DateTime.h"

namespace TAV::Vyr::Api::Protocol {
struct AgeInfo;
}

// The age band that the player declared to the shop, and when.
struct AgeLevel {
    void TakeAgeInfo(const TAV::Vyr::Api::Protocol::AgeInfo& ageInfo);

    // Tells whether the declaration still holds: an adult's for good, a minor's until its calendar month ends.
    bool IsValidNow() const;

    ShopCustomersAge ageLevel = ShopCustomersAge::Unknown;
    DateTime ageLevelUpdateTime;
};
