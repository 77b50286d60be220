#include "economy/shop/ShopCountdown.h"

#include "app/widgets/CountdownText.h"
#include "core/time/DateTimeExts.h"

void StartShopCountdown(Text* label, DateTime end, Then<> over)
{
    const auto secondsLeft = [end] {
        return DateTimeExts::GetRemainTime(end + TimeSpan::OfMilliseconds(999)).TotalSeconds();
    };
    const auto words = [](int64_t seconds) { return DateTimeExts::GetRemainTime(TimeSpan::OfSeconds(seconds)); };
    CountdownText::Start(label, secondsLeft, words, std::move(over));
}
