#pragma once
#include "core/time/DateTime.h"

class UIUnit_Currency_canvas;

// What it costs not to wait: for a level-up, or for a mystery box.
struct WaitingPrice {
    // Every begun minute is paid for. A fraction of a second begins none.
    static WaitingPrice PerMinute(int32_t currency, float price, TimeSpan left);

    double Amount() const;
    void Show(UIUnit_Currency_canvas& unit) const;

    int32_t currency = 0;
    float each = 0;
    int64_t times = 1;
};
