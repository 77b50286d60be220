#include "core/text/Format.h"

#include "core/math/Fixed64.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

#include <fmt/format.h>

namespace core {
namespace {
// A number as 0.digits × 10^point, without zeros at either end.
struct Digits {
    bool isNegative = false;
    std::string digits;
    int32_t point = 0;

    explicit Digits(std::string_view text) // "-12.5", "1.25e+20"
    {
        isNegative = text.starts_with('-');
        bool hasPoint = false;
        for (size_t i = isNegative; i < text.size(); ++i) {
            const char c = text[i];
            if (c == 'e') {
                int32_t exponent = 0;
                std::from_chars(text.data() + i + 1 + (text[i + 1] == '+'), text.data() + text.size(), exponent);
                point += exponent;
                break;
            }
            if (c == '.') {
                hasPoint = true;
            } else {
                digits += c;
                point += !hasPoint;
            }
        }
        const size_t zeros = std::min(digits.find_first_not_of('0'), digits.size());
        digits.erase(0, zeros);
        point -= static_cast<int32_t>(zeros);
        Trim();
    }

    void Trim()
    {
        digits.erase(digits.find_last_not_of('0') + 1);
        if (digits.empty()) {
            point = 0;
            isNegative = false;
        }
    }

    bool IsZero() const { return digits.empty(); }

    void MultiplyBy100() { point += IsZero() ? 0 : 2; }

    void Round(int32_t places) // halves away from zero
    {
        const int32_t kept = point + places;
        if (kept >= static_cast<int32_t>(digits.size()))
            return;
        const bool isUp = kept >= 0 && digits[kept] >= '5';
        digits.resize(std::max(kept, 0));
        if (isUp) {
            digits.erase(digits.find_last_not_of('9') + 1);
            if (!digits.empty()) {
                ++digits.back();
            } else {
                digits = "1";
                ++point;
            }
        }
        Trim();
    }

    std::string Whole() const
    {
        std::string whole = digits.substr(0, std::max(point, 0));
        whole.resize(std::max(point, 0), '0');
        return whole;
    }

    std::string Fraction() const
    {
        if (point >= static_cast<int32_t>(digits.size()))
            return {};
        return point >= 0 ? digits.substr(point) : std::string(-point, '0') + digits;
    }
};

std::string Fixed(Digits number, int32_t places, bool isGrouped, const NumberSeparators& separators)
{
    number.Round(places);
    std::string whole = number.Whole(), fraction = number.Fraction();
    if (whole.empty())
        whole = "0";
    fraction.resize(places, '0');
    for (int32_t at = static_cast<int32_t>(whole.size()) - 3; isGrouped && at > 0; at -= 3)
        whole.insert(at, separators.group);
    return (number.isNegative ? "-" : "") + whole + std::string(places > 0, separators.decimal) + fraction;
}

std::string General(Digits number, int32_t precision, const NumberSeparators& separators)
{
    number.Round(precision - number.point);
    if (number.IsZero())
        return "0";
    const std::string sign = number.isNegative ? "-" : "";
    if (number.point > -4 && number.point <= precision) {
        const std::string whole = number.Whole(), fraction = number.Fraction();
        return sign + (whole.empty() ? "0" : whole) + std::string(!fraction.empty(), separators.decimal) + fraction;
    }
    const std::string rest = number.digits.substr(1);
    return fmt::format("{}{}{}{}E{:+03}", sign, number.digits[0], std::string(!rest.empty(), separators.decimal), rest,
                       number.point - 1);
}

// One digit stands before the point, and the exponent has at least three: 1.23E+003.
std::string Scientific(Digits number, int32_t places, char letter, const NumberSeparators& separators)
{
    number.Round(places + 1 - number.point);
    const int32_t exponent = number.IsZero() ? 0 : number.point - 1;
    number.point -= exponent;
    return fmt::format("{}{}{:+04}", Fixed(number, places, false, separators), letter, exponent);
}

// A negative number is written as its two's complement, of 32 bits where it fits them.
std::string Hexadecimal(int64_t number, int32_t width, char letter)
{
    const uint64_t bits =
        number < 0 && number >= INT32_MIN ? static_cast<uint32_t>(number) : static_cast<uint64_t>(number);
    return letter == 'X' ? fmt::format("{:0{}X}", bits, width) : fmt::format("{:0{}x}", bits, width);
}

// Calls take(character, isLiteral) for each character of a pattern: quoted and escaped ones are literal.
template <class Take>
void Walk(std::string_view pattern, Take take)
{
    char quote = 0;
    for (size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        if (quote != 0 && c == quote)
            quote = 0;
        else if (quote != 0)
            take(c, true);
        else if (c == '\'' || c == '"')
            quote = c;
        else if (c == '\\' && i + 1 < pattern.size())
            take(pattern[++i], true);
        else
            take(c, false);
    }
}

// One section of a pattern: counts the places that it has, rounds to them, then sets the digits into them.
std::string Arrange(std::string_view pattern, Digits& number, const NumberSeparators& separators)
{
    int32_t wholePlaces = 0, leastWhole = 0, places = 0, leastPlaces = 0;
    bool hasPoint = false, hasComma = false, isGrouped = false;
    Walk(pattern, [&](char c, bool isLiteral) {
        if (isLiteral)
            return;
        if (c == '%')
            number.MultiplyBy100();
        if (c == '.')
            hasPoint = true;
        if (c == ',')
            hasComma = wholePlaces > 0;
        if (c != '0' && c != '#')
            return;
        if (hasPoint) {
            ++places;
            if (c == '0')
                leastPlaces = places;
        } else {
            ++wholePlaces;
            if (c == '0' || leastWhole > 0)
                ++leastWhole;
            isGrouped |= hasComma;
        }
    });
    number.Round(places);
    std::string whole = number.Whole(), fraction = number.Fraction();
    whole.insert(0, std::max(leastWhole - static_cast<int32_t>(whole.size()), 0), '0');
    fraction.resize(std::max<size_t>(fraction.size(), leastPlaces), '0');

    std::string text = number.isNegative ? "-" : "";
    int32_t left = static_cast<int32_t>(whole.size());
    size_t nextPlace = 0;
    hasPoint = false;
    const auto writeWholeUntil = [&](int32_t digitsLeft) {
        for (; left > digitsLeft; --left) {
            text += whole[whole.size() - left];
            if (isGrouped && left % 3 == 1 && left > 1)
                text += separators.group;
        }
    };
    Walk(pattern, [&](char c, bool isLiteral) {
        if (isLiteral || (c != '0' && c != '#' && c != '.' && c != ',')) {
            text += c;
        } else if (c == '.') {
            writeWholeUntil(0); // ".00" has no place for them
            if (!hasPoint && !fraction.empty())
                text += separators.decimal;
            hasPoint = true;
        } else if (c != ',' && hasPoint) {
            if (nextPlace < fraction.size())
                text += fraction[nextPlace++];
        } else if (c != ',') { // the first place takes all digits that have none of their own
            writeWholeUntil(--wholePlaces);
        }
    });
    return text;
}

// Up to three sections: for positive numbers, negative ones, and zero.
std::string ByPattern(std::string_view pattern, Digits number, const NumberSeparators& separators)
{
    std::array<std::string_view, 3> sections{};
    size_t start = 0;
    char quote = 0;
    for (std::string_view& section : sections) {
        size_t end = start;
        for (; end < pattern.size() && (quote != 0 || pattern[end] != ';'); ++end) {
            const char c = pattern[end];
            if (quote != 0)
                quote = c == quote ? 0 : quote;
            else if (c == '\'' || c == '"')
                quote = c;
            else if (c == '\\' && end + 1 < pattern.size())
                ++end;
        }
        section = pattern.substr(start, end - start);
        start = std::min(end + 1, pattern.size());
    }
    if (number.IsZero())
        return Arrange(sections[sections[2].empty() ? 0 : 2], number, separators);
    const bool hasOwn = number.isNegative && !sections[1].empty();
    if (hasOwn)
        number.isNegative = false;
    const std::string text = Arrange(sections[hasOwn ? 1 : 0], number, separators);
    return number.IsZero() ? ByPattern(pattern, number, separators) : text; // it was rounded away
}

template <class Number>
std::string Write(Number value)
{
    std::array<char, 64> buffer;
    char* const end = buffer.data() + buffer.size();
    if constexpr (std::is_integral_v<Number>)
        return {buffer.data(), std::to_chars(buffer.data(), end, value).ptr};
    else
        return {buffer.data(), std::to_chars(buffer.data(), end, value, std::chars_format::scientific).ptr};
}

std::string Write(const Decimal& value)
{
    return value.ToString();
}

std::string Write(const std::string& text)
{
    return text;
}
} // namespace

FormatArgument::FormatArgument(std::string text) : m_value(std::move(text)) {}

FormatArgument::FormatArgument(std::string_view text) : m_value(std::string(text)) {}

FormatArgument::FormatArgument(const char* text) : m_value(std::string(text)) {}

FormatArgument::FormatArgument(int64_t value) : m_value(value) {}

FormatArgument::FormatArgument(float value) : m_value(value) {}

FormatArgument::FormatArgument(double value) : m_value(value) {}

FormatArgument::FormatArgument(const Decimal& value) : m_value(value) {}

// Takes the digits that the number shows of itself. Those behind them are noise.
FormatArgument::FormatArgument(const Fixed64& value) : m_value(Decimal::Parse(value.ToString()).value()) {}

FormatArgument::FormatArgument(const FormatArgument& other) = default;
FormatArgument& FormatArgument::operator=(const FormatArgument& other) = default;
FormatArgument::~FormatArgument() = default;

std::optional<std::string> FormatArgument::ToString(std::string_view format, const NumberSeparators& separators) const
{
    std::string plain = std::visit([](const auto& value) { return Write(value); }, m_value);
    const bool isWhole = std::holds_alternative<int64_t>(m_value),
               isExact = isWhole || std::holds_alternative<Decimal>(m_value);
    if (std::holds_alternative<std::string>(m_value))
        return plain;
    if (isExact && format.empty()) {
        std::ranges::replace(plain, '.', separators.decimal);
        return plain;
    }
    if (plain.ends_with("inf"))
        return plain[0] == '-' ? "-Infinity" : "Infinity";
    if (plain.ends_with("nan"))
        return "NaN";

    Digits number(plain);
    // As many digits as the type surely holds. What its fraction has beyond them is noise.
    const int32_t precision = isExact ? 29 : std::holds_alternative<float>(m_value) ? 7 : 15;
    if (!isExact)
        number.Round(std::max(precision - number.point, 0));
    if (format.empty())
        return General(number, precision, separators);

    // A letter and up to two digits; anything else is a pattern.
    int32_t count = -1;
    const char kind = format[0] | 32;
    const char* end = format.data() + format.size();
    const bool isKind = kind >= 'a' && kind <= 'z' && format.size() <= 3 &&
                        (format.size() == 1 || std::from_chars(format.data() + 1, end, count).ptr == end);
    if (!isKind)
        return ByPattern(format, number, separators);
    const int32_t places = count < 0 ? 2 : count, width = std::max(count, 1);
    switch (kind) {
    case 'n': return Fixed(number, places, true, separators);
    case 'f': return Fixed(number, places, false, separators);
    case 'p': number.MultiplyBy100(); return Fixed(number, places, true, separators) + " %";
    case 'e': return Scientific(number, count < 0 ? 6 : count, format[0], separators);
    case 'x':
        if (!isWhole)
            return {};
        return Hexadecimal(std::get<int64_t>(m_value), width, format[0]);
    case 'g':
    case 'r': return General(number, count > 0 ? count : precision, separators);
    case 'd':
        if (!isWhole)
            return {};
        return fmt::format("{}{:0>{}}", number.isNegative ? "-" : "", number.Whole(), width);
    default: return {};
    }
}

std::optional<std::string> FillIn(std::string_view text, FormatArguments arguments, const NumberSeparators& separators)
{
    constexpr int32_t widest = 1000;
    std::string filled;
    size_t at = 0;
    const auto skipSpaces = [&] {
        while (at < text.size() && text[at] == ' ')
            ++at;
    };
    const auto readNumber = [&](int32_t& number) {
        const char* start = text.data() + at;
        const auto [end, error] = std::from_chars(start, text.data() + text.size(), number);
        at += end - start;
        skipSpaces();
        return error == std::errc();
    };
    while (at < text.size()) {
        const char c = text[at++];
        const bool isBrace = c == '{' || c == '}', isDouble = at < text.size() && text[at] == c;
        if (!isBrace || isDouble) {
            filled += c;
            at += isBrace;
            continue;
        }
        int32_t index = 0, width = 0;
        if (c == '}' || !readNumber(index) || index < 0 || static_cast<size_t>(index) >= arguments.size())
            return {};
        if (at < text.size() && text[at] == ',') {
            ++at;
            skipSpaces();
            if (!readNumber(width) || width < -widest || width > widest)
                return {};
        }
        const size_t end = text.find('}', at);
        if (end == text.npos || (end != at && text[at] != ':'))
            return {};
        const std::optional<std::string> value =
            arguments[index].ToString(end == at ? "" : text.substr(at + 1, end - at - 1), separators);
        if (!value)
            return {};
        const int64_t length =
            std::count_if(value->begin(), value->end(), [](char byte) { return (byte & 0xC0) != 0x80; });
        const std::string gap(std::max<int64_t>(std::abs(width) - length, 0), ' ');
        filled += width < 0 ? *value + gap : gap + *value;
        at = end + 1;
    }
    return filled;
}
} // namespace core
