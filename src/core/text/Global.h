#pragma once
#include "core/text/Format.h"

#include <cstdint>
#include <string>
#include <string_view>

struct DateTime;

// What a number may be written with, as bits.
struct NumberStyles {
    static constexpr int32_t LeadingWhite = 1, TrailingWhite = 2, LeadingSign = 4, TrailingSign = 8, Parentheses = 16;
    static constexpr int32_t DecimalPoint = 32, Thousands = 64, Exponent = 128, CurrencySymbol = 256, Hexadecimal = 512;
    static constexpr int32_t Integer = LeadingWhite | TrailingWhite | LeadingSign;
    static constexpr int32_t Float = Integer | DecimalPoint | Thousands | Exponent;
};

namespace Ombrine {
// Numbers and dates as text, the same on every device: "." before the fraction, "," between thousands.
struct Global {
    // Throw std::invalid_argument for what is no number, std::out_of_range for one that is too large.
    static int32_t ParseInt(std::string_view text, int32_t style = NumberStyles::Integer);
    static int64_t ParseLong(std::string_view text, int32_t style = NumberStyles::Integer);
    static float ParseFloat(std::string_view text, int32_t style = NumberStyles::Float);
    static double ParseDouble(std::string_view text, int32_t style = NumberStyles::Float);

    // False, and 0, for such a text.
    static bool TryParseInt(std::string_view text, int32_t& value)
    {
        return TryParseInt(text, NumberStyles::Integer, value);
    }

    static bool TryParseLong(std::string_view text, int64_t& value)
    {
        return TryParseLong(text, NumberStyles::Integer, value);
    }

    static bool TryParseFloat(std::string_view text, float& value)
    {
        return TryParseFloat(text, NumberStyles::Float, value);
    }

    static bool TryParseDouble(std::string_view text, double& value)
    {
        return TryParseDouble(text, NumberStyles::Float, value);
    }

    static bool TryParseInt(std::string_view text, int32_t style, int32_t& value);
    static bool TryParseLong(std::string_view text, int32_t style, int64_t& value);
    static bool TryParseFloat(std::string_view text, int32_t style, float& value);
    static bool TryParseDouble(std::string_view text, int32_t style, double& value);

    static std::string Format(std::string_view text, core::FormatArguments arguments); // throws std::invalid_argument

    struct DateTime {
        // "s" gives 2024-05-31T08:30:00, "d" 05/31/2024, "g" 05/31/2024 08:30; others are patterns such as "MMM d, h:mm
        // tt".
        static std::string ToString(const ::DateTime& time, std::string_view format = "MM/dd/yyyy HH:mm:ss");
    };

    // Whether the device's language would write numbers and dates in a way of its own. Nothing depends on it.
    static bool CheckCultureInfo();
};
} // namespace Ombrine
