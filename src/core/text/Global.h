#pragma once
#include "core/text/Format.h"

#include <cstdint>
#include <string>
#include <string_view>

struct DateTime;

// Bit flags that say what the text of a number may contain.
struct NumberStyles {
    static constexpr int32_t LeadingWhite = 1;
    static constexpr int32_t TrailingWhite = 2;
    static constexpr int32_t LeadingSign = 4;
    static constexpr int32_t TrailingSign = 8;
    static constexpr int32_t Parentheses = 16;
    static constexpr int32_t DecimalPoint = 32;
    static constexpr int32_t Thousands = 64;
    static constexpr int32_t Exponent = 128;
    static constexpr int32_t CurrencySymbol = 256;
    static constexpr int32_t Hexadecimal = 512;

    // Integer and Float are the default styles for parsing.
    static constexpr int32_t Integer = LeadingWhite | TrailingWhite | LeadingSign;
    static constexpr int32_t Float = Integer | DecimalPoint | Thousands | Exponent;
};

namespace Ombrine {
// Parses and formats numbers and dates regardless of the device's locale. The decimal separator is always "." and the
// thousands separator is always ",".
struct Global {
    // The Parse functions throw std::invalid_argument when the text is not a number in the given style, and
    // std::out_of_range when the number doesn't fit the type.
    static int32_t ParseInt(std::string_view text, int32_t style = NumberStyles::Integer);

    // The TryParse functions don't throw. On failure they return false and set `value` to 0.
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

    // Fills in placeholders as core::FormatInvariant does, but throws std::invalid_argument when the text is malformed
    // or an argument is missing.
    static std::string Format(std::string_view text, core::FormatArguments arguments);

    struct DateTime {
        // Formats a time with English names, and without converting its time zone. `format` is a pattern such as "MMM
        // d, h:mm tt", or a single letter for a standard format, for example:
        //     "s"  2024-05-31T08:30:00
        //     "d"  05/31/2024
        //     "g"  05/31/2024 08:30
        static std::string ToString(const ::DateTime& time, std::string_view format = "MM/dd/yyyy HH:mm:ss");
    };

    // Tells whether the device's locale is Thai or Arabic, which write numbers and dates in their own way. The answer
    // doesn't affect parsing or formatting.
    static bool CheckCultureInfo();

    // Nothing calls these yet.

    static int64_t ParseLong(std::string_view text, int32_t style = NumberStyles::Integer);
    static float ParseFloat(std::string_view text, int32_t style = NumberStyles::Float);
    static double ParseDouble(std::string_view text, int32_t style = NumberStyles::Float);
};
} // namespace Ombrine
