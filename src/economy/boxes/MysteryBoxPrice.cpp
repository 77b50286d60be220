#include "economy/boxes/MysteryBoxPrice.h"

#include "core/math/Decimal.h"
#include "core/time/DateTimeExts.h"
#include "data/model/equipment/MysteryBoxData.h"
#include "economy/controllers/Equipment.h"
#include "economy/controllers/UIPopup_ControllerItemLevelUp.h"

MysteryBoxPrice MysteryBoxPrice::ToUnlock(const GameData::MysteryBoxData& box)
{
    return {box.GetAddUnLockCurrencyIndex(), box.GetAddUnLockCurrencyValue()};
}

MysteryBoxPrice MysteryBoxPrice::ToFinish(const GameData::MysteryBoxData& box)
{
    const TimeSpan left = std::max(DateTimeExts::GetRemainTime(box.OpenTime), TimeSpan{});
    return {box.GetOpenNowCurrencyIndex(), box.GetOpenNowCurrencyValue(),
            UIPopup_ControllerItemLevelUp::MinutesToPay(left)};
}

double MysteryBoxPrice::Amount() const
{
    return static_cast<double>(core::Decimal(each) * times);
}

void MysteryBoxPrice::Show(UIUnit_Currency_canvas& unit) const
{
    Equipment::ShowDecimalPrice(unit, currency, each, times);
}
