#include "data/model/account/AgeLevel.h"

#include "core/ids/purchase.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/CommonRecords.h"

void AgeLevel::TakeAgeInfo(const api::AgeInfo& ageInfo)
{
    ageLevel = static_cast<ShopCustomersAge>(ageInfo.AgeLevel);
    ageLevelUpdateTime = DateTimeExts::ToDateTime(ageInfo.AgeLevelUpdateTime);
}

bool AgeLevel::IsValidNow() const
{
    if (ageLevel == ShopCustomersAge::Age20orOlder)
        return true;
    const bool isMinor = ageLevel == ShopCustomersAge::AgeUnder16 || ageLevel == ShopCustomersAge::Age16to19;
    const DateTime now = DateTimeExts::ServerTimeNow();
    return isMinor && now.Year() == ageLevelUpdateTime.Year() && now.Month() == ageLevelUpdateTime.Month();
}
