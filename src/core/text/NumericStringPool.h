#pragma once
#include "core/math/FloatCompare.h"

#include <string>

// Numbers on labels that change all the time. Texts this short lie in the string itself, without memory of their own.
struct NumericStringPool {
    static std::string GetNumber(int32_t value) { return std::to_string(value); }

    // Seconds that are left: whole ones, and tenths in the last. What goes beyond is cut off.
    static std::string GetCommaNumber(float value)
    {
        if (value >= 1)
            return GetNumber(ToInt32(value));
        const int32_t tenths = value > 0 ? ToInt32(value * 10) : 0;
        return tenths ? "0." + GetNumber(tenths) : "0";
    }
};
