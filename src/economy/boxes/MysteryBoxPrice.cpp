#include "economy/boxes/MysteryBoxPrice.h"

#include "data/model/equipment/MysteryBoxData.h"

WaitingPrice MysteryBoxPrice::ToUnlock(const GameData::MysteryBoxData& box)
{
    return {box.GetAddUnLockCurrencyIndex(), box.GetAddUnLockCurrencyValue()};
}

WaitingPrice MysteryBoxPrice::ToFinish(const GameData::MysteryBoxData& box)
{
    return {box.GetOpenNowCurrencyIndex(), box.GetOpenNowCurrencyValue(), box.OpenTime};
}
