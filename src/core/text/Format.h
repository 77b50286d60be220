#pragma once
#include "core/math/Decimal.h"
#include "core/text/NumberSeparators.h"

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>

class Fixed64;

namespace core {
// The value of one placeholder: a string or a number.
class FormatArgument {
public:
    FormatArgument(std::string text);
    FormatArgument(std::string_view text);
    FormatArgument(const char* text);
    FormatArgument(int64_t value);
    FormatArgument(float value);
    FormatArgument(double value);
    FormatArgument(const Decimal& value);
    FormatArgument(const Fixed64& value);

    template <std::integral Whole>
    FormatArgument(Whole value) : FormatArgument(static_cast<int64_t>(value))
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
    // number. A string ignores the format. Formats are written as above whatever `separators` the number gets.
    std::optional<std::string> ToString(std::string_view format, const NumberSeparators& separators) const;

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

// Fills in the placeholders {index}, {index,width} and {index:format}. A positive width aligns right, and a negative
// width aligns left. Write {{ and }} for literal braces. Returns nullopt when the text is malformed or an argument is
// missing.
std::optional<std::string> FillIn(std::string_view text, FormatArguments arguments, const NumberSeparators& separators);

// Writes what the player reads: fills in placeholders as FillIn does, with numbers as in the language of the game.
// Returns the text unchanged on failure. A text with words belongs in the string table, where FormatTag finds it and
// writes numbers likewise.
template <class... Args>
std::string FormatForPlayer(std::string_view text, const Args&... arguments)
{
    return FillIn(text, {FormatArgument(arguments)...}, NumberSeparators::ForPlayer).value_or(std::string(text));
}

// Writes what programs read, such as a file, a message, a key or a log: numbers are the same in every language. Returns
// the text unchanged on failure. fmt::format does as well where the text is known and needs no format of the above.
template <class... Args>
std::string FormatInvariant(std::string_view text, const Args&... arguments)
{
    return FillIn(text, {FormatArgument(arguments)...}, NumberSeparators()).value_or(std::string(text));
}
} // namespace core
