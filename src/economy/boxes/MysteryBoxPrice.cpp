#include "economy/boxes/MysteryBoxPrice.h"

#include "core/time/DateTimeExts.h"
#include "data/model/equipment/MysteryBoxData.h"

WaitingPrice MysteryBoxPrice::ToUnlock(const GameData::MysteryBoxData& box)
{
    return {box.GetAddUnLockCurrencyIndex(), box.GetAddUnLockCurrencyValue()};
}

WaitingPrice MysteryBoxPrice::ToFinish(const GameData::MysteryBoxData& box)
{
    return WaitingPrice::PerMinute(box.GetOpenNowCurrencyIndex(), box.GetOpenNowCurrencyValue(),
                                   DateTimeExts::GetRemainTime(box.OpenTime));
}
