#pragma once
#include "core/math/Decimal.h"

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace core {
// The value of one placeholder: a string or a number. Any other value with a ToString method is stored as that string,
// and number formats don't apply to it.
class FormatArgument {
public:
    FormatArgument(std::string text);
    FormatArgument(std::string_view text);
    FormatArgument(const char* text);
    FormatArgument(int64_t value);
    FormatArgument(float value);
    FormatArgument(double value);
    FormatArgument(const Decimal& value);

    template <std::integral Whole>
    FormatArgument(Whole value) : FormatArgument(static_cast<int64_t>(value))
    {}

    template <class T>
        requires requires(const T& t) {
            { t.ToString() } -> std::same_as<std::string>;
        }
    FormatArgument(const T& value) : FormatArgument(value.ToString())
    {}

    // These are compiled once, because most sources format texts.
    FormatArgument(const FormatArgument& other);
    FormatArgument& operator=(const FormatArgument& other);
    ~FormatArgument();

    // Formats a number with a standard format, or with a pattern such as "0.##", "00", "#,##0.0", "0%" or "+0;-0;none".
    // These are examples of the standard formats:
    //     "N0"  1,235
    //     "F2"  1234.50
    //     "D3"  007
    //     "P1"  12.5 %
    // Halves are rounded away from zero. Returns nullopt for a standard format that is unknown or doesn't suit the
    // number. A string ignores the format.
    std::optional<std::string> ToString(std::string_view format = {}) const;

private:
    std::variant<std::string, int64_t, float, double, Decimal> m_value;
};

// A view of the arguments of one call, passed as {5, name} or as a vector. The view doesn't own the arguments, so don't
// keep it beyond the call.
struct FormatArguments : std::span<const FormatArgument> {
    FormatArguments() = default;

    FormatArguments(std::initializer_list<FormatArgument> list) : span(list.begin(), list.size()) {}

    template <class List>
        requires std::convertible_to<const List&, std::span<const FormatArgument>>
    FormatArguments(const List& list) : span(list)
    {}
};

// Formats a number as FormatArgument::ToString does, but returns an empty string for an invalid format.
std::string FormatNumber(const FormatArgument& number, std::string_view format);

// Fills in the placeholders {index}, {index,width} and {index:format}. A positive width aligns right, and a negative
// width aligns left. Write {{ and }} for literal braces. Returns nullopt when the text is malformed or an argument is
// missing.
std::optional<std::string> FillIn(std::string_view text, FormatArguments arguments);

// Fills in placeholders as FillIn does, but returns the text unchanged on failure.
template <class... Args>
std::string Format(std::string_view text, const Args&... arguments)
{
    return FillIn(text, {FormatArgument(arguments)...}).value_or(std::string(text));
}
} // namespace core
