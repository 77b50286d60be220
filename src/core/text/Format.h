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
// What a text's placeholder stands for.
class FormatArgument {
public:
    FormatArgument(std::string text) : m_value(std::move(text)) {}

    FormatArgument(std::string_view text) : m_value(std::string(text)) {}

    FormatArgument(const char* text) : m_value(std::string(text)) {}

    FormatArgument(float value) : m_value(value) {}

    FormatArgument(double value) : m_value(value) {}

    FormatArgument(const Decimal& value) : m_value(value) {}

    template <std::integral Whole>
    FormatArgument(Whole value) : m_value(static_cast<int64_t>(value))
    {}

    template <class T>
        requires requires(const T& t) {
            { t.ToString() } -> std::same_as<std::string>;
        }
    FormatArgument(const T& value) : m_value(value.ToString())
    {}

    // "N0" 1,235 · "F2" 1234.50 · "D3" 007 · "P1" 12.5 % · patterns such as "0.##", "00", "#,##0.0", "0%" and
    // "+0;-0;none". Halves go away from zero. None for a format that doesn't exist; texts are left as they are.
    std::optional<std::string> ToString(std::string_view format = {}) const;

private:
    std::variant<std::string, int64_t, float, double, Decimal> m_value;
};

// Handed over as {5, name} or as a vector; lives as long as the call.
struct FormatArguments : std::span<const FormatArgument> {
    FormatArguments() = default;

    FormatArguments(std::initializer_list<FormatArgument> list) : span(list.begin(), list.size()) {}

    template <class List>
        requires std::convertible_to<const List&, std::span<const FormatArgument>>
    FormatArguments(const List& list) : span(list)
    {}
};

std::string FormatNumber(const FormatArgument& number, std::string_view format);

// Fills the placeholders {index}, {index,width} and {index:format}; a negative width puts the text to the left. Braces
// are written double. None when the text is malformed or an argument is missing.
std::optional<std::string> FillIn(std::string_view text, FormatArguments arguments);

// The same; a text that can't be filled in stays as it is.
template <class... Args>
std::string Format(std::string_view text, const Args&... arguments)
{
    return FillIn(text, {FormatArgument(arguments)...}).value_or(std::string(text));
}
} // namespace core
