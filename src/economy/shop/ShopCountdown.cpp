#include "economy/shop/ShopCountdown.h"

#include "app/widgets/CountdownText.h"
#include "core/time/DateTimeExts.h"

void StartShopCountdown(Text* label, DateTime end, Then<> over)
{
    const auto words = [](int64_t seconds) { return DateTimeExts::GetRemainTime(TimeSpan::OfSeconds(seconds)); };
    CountdownText::StartUntil(label, end, words, std::move(over));
}
