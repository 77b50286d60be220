#pragma once
#include "core/math/FloatCompare.h"
#include "core/text/NumberSeparators.h"

#include <string>

// Formats numbers for labels that change every frame. The results are short enough to need no heap allocation.
struct NumericStringPool {
    static std::string GetNumber(int32_t value) { return std::to_string(value); }

    // Formats the seconds of a countdown: whole seconds from 1 up, and tenths below that. The value is truncated, so
    // 2.9 gives "2" and 0.59 gives "0.5". Anything below 0.1 gives "0".
    static std::string GetCommaNumber(float value)
    {
        if (value >= 1)
            return GetNumber(ToInt32(value));
        const int32_t tenths = value > 0 ? ToInt32(value * 10) : 0;
        return tenths ? std::string("0") + core::NumberSeparators::ForPlayer.decimal + GetNumber(tenths) : "0";
    }
};
