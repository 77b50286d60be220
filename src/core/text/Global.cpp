#include "core/text/Global.h"

#include "core/text/StringExts.h"
#include "core/time/DateTime.h"
#include "core/time/DateTimeExts.h"
#include "engine/system/Application.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <stdexcept>

#include <fmt/format.h>

namespace Ombrine {
namespace {
bool IsDigit(char c)
{
    return c >= '0' && c <= '9';
}

std::string_view Trimmed(std::string_view text, bool isLeading, bool isTrailing)
{
    const auto isSpace = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
    while (isLeading && !text.empty() && isSpace(text.front()))
        text.remove_prefix(1);
    while (isTrailing && !text.empty() && isSpace(text.back()))
        text.remove_suffix(1);
    return text;
}

// The number as std::from_chars reads it; empty when the text has something that the style doesn't allow.
std::string Plain(std::string_view text, int32_t style)
{
    using S = NumberStyles;
    text = Trimmed(text, style & S::LeadingWhite, style & S::TrailingWhite);
    const auto isSign = [](char c) { return c == '-' || c == '+'; };
    bool isNegative = false;
    if ((style & S::Parentheses) && text.size() > 2 && text.front() == '(' && text.back() == ')') {
        isNegative = true;
        text = text.substr(1, text.size() - 2);
    } else if ((style & S::LeadingSign) && !text.empty() && isSign(text.front())) {
        isNegative = text.front() == '-';
        text.remove_prefix(1);
    } else if ((style & S::TrailingSign) && !text.empty() && isSign(text.back())) {
        isNegative = text.back() == '-';
        text.remove_suffix(1);
    }
    constexpr std::string_view currency = "¤";
    if ((style & S::CurrencySymbol) && text.starts_with(currency))
        text.remove_prefix(currency.size());

    std::string plain(isNegative, '-');
    bool hasDigit = false, hasPoint = false;
    size_t at = 0;
    for (; at < text.size(); ++at) {
        const char c = text[at];
        if (IsDigit(c))
            hasDigit = true;
        else if (c == ',' && (style & S::Thousands) && hasDigit && !hasPoint)
            continue;
        else if (c == '.' && (style & S::DecimalPoint) && !hasPoint)
            hasPoint = true;
        else
            break;
        plain += c;
    }
    if (!hasDigit)
        return {};
    if (at == text.size())
        return plain;

    if ((text[at] | 32) != 'e' || !(style & S::Exponent))
        return {};
    std::string_view exponent = text.substr(at + 1);
    if (exponent.starts_with('+'))
        exponent.remove_prefix(1);
    const std::string_view digits = exponent.substr(exponent.starts_with('-'));
    if (digits.empty() || !std::all_of(digits.begin(), digits.end(), IsDigit))
        return {};
    return plain.append("e").append(exponent);
}

template <class Whole>
std::errc Read(std::string_view text, int32_t style, Whole& value)
    requires std::is_integral_v<Whole>
{
    value = 0;
    if (style & NumberStyles::Hexadecimal) {
        text = Trimmed(text, style & NumberStyles::LeadingWhite, style & NumberStyles::TrailingWhite);
        std::make_unsigned_t<Whole> bits = 0;
        const auto [rest, error] = std::from_chars(text.data(), text.data() + text.size(), bits, 16);
        if (error != std::errc())
            return error;
        if (rest != text.data() + text.size())
            return std::errc::invalid_argument;
        value = static_cast<Whole>(bits);
        return {};
    }
    const std::string plain = Plain(text, style);
    const char* end = plain.data() + plain.size();
    Whole read = 0;
    const auto [rest, error] = std::from_chars(plain.data(), end, read);
    if (error != std::errc())
        return error;
    if (rest != end) { // "12.00" and "12e1" are whole numbers as well
        using Limits = std::numeric_limits<Whole>;
        const std::optional<core::Decimal> exact = core::Decimal::Parse(plain);
        if (!exact || exact->Truncate() != *exact)
            return std::errc::invalid_argument;
        if (*exact < Limits::min() || *exact > Limits::max())
            return std::errc::result_out_of_range;
        read = static_cast<Whole>(static_cast<int64_t>(*exact));
    }
    value = read;
    return {};
}

template <class Float>
std::errc Read(std::string_view text, int32_t style, Float& value)
    requires std::is_floating_point_v<Float>
{
    value = 0;
    const std::string plain = Plain(text, style);
    Float read = 0;
    const auto [rest, error] = std::from_chars(plain.data(), plain.data() + plain.size(), read);
    if (error == std::errc::result_out_of_range) { // too large, or so small that it is 0
        const size_t exponent = plain.find('e');
        const bool isSmall =
            exponent != plain.npos ? plain[exponent + 1] == '-' : plain.find('.') < plain.find_first_of("123456789");
        return isSmall ? std::errc() : error;
    }
    if (error == std::errc())
        value = read;
    return error;
}

template <class Number>
Number ReadOrThrow(std::string_view text, int32_t style)
{
    Number value = 0;
    const std::errc error = Read(text, style, value);
    if (error == std::errc::result_out_of_range)
        throw std::out_of_range(fmt::format("number too large: \"{}\"", text));
    if (error != std::errc())
        throw std::invalid_argument(fmt::format("not a number: \"{}\"", text));
    return value;
}
} // namespace

int32_t Global::ParseInt(std::string_view text, int32_t style)
{
    return ReadOrThrow<int32_t>(text, style);
}

bool Global::TryParseInt(std::string_view text, int32_t style, int32_t& value)
{
    return Read(text, style, value) == std::errc();
}

bool Global::TryParseLong(std::string_view text, int32_t style, int64_t& value)
{
    return Read(text, style, value) == std::errc();
}

bool Global::TryParseFloat(std::string_view text, int32_t style, float& value)
{
    return Read(text, style, value) == std::errc();
}

bool Global::TryParseDouble(std::string_view text, int32_t style, double& value)
{
    return Read(text, style, value) == std::errc();
}

std::string Global::Format(std::string_view text, core::FormatArguments arguments)
{
    std::optional<std::string> filled = core::FillIn(text, arguments, core::NumberSeparators());
    if (!filled)
        throw std::invalid_argument(fmt::format("placeholders that can't be filled in: \"{}\"", text));
    return *std::move(filled);
}

// The first digits of the second's fraction, cut off and not rounded.
static std::string FractionOfSecond(const DateTime& time, size_t digits)
{
    return fmt::format("{:07}", time.ticks % TimeSpan::OfSeconds(1).ticks).substr(0, digits);
}

// "z" gives +9, "zz" +09 and "zzz" +09:00. A time that is not UTC is one of the server's place.
static std::string OffsetFromUtc(const DateTime& time, size_t letters)
{
    const TimeSpan offset = time.kind == DateTime::Kind::Utc ? TimeSpan() : DateTimeExts::m_serverTimeOffset;
    const char sign = offset.ticks < 0 ? '-' : '+';
    const int64_t minutes = std::abs(offset.TotalSeconds()) / 60;
    if (letters < 3)
        return fmt::format("{}{:0{}}", sign, minutes / 60, letters);
    return fmt::format("{}{:02}:{:02}", sign, minutes / 60, minutes % 60);
}

// One run of a pattern's letters: "MM" gives 05, "MMM" May. Other characters stand for themselves.
static std::string DatePart(const DateTime& time, std::string_view letters)
{
    static constexpr std::string_view dayNames[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                    "Thursday", "Friday", "Saturday"};
    static constexpr std::string_view monthNames[] = {"January",   "February", "March",    "April",
                                                      "May",       "June",     "July",     "August",
                                                      "September", "October",  "November", "December"};
    const size_t count = letters.size();
    const auto number = [&](int32_t value) { return fmt::format("{:0{}}", value, count); };
    const auto name = [&](std::string_view whole) { return std::string(whole.substr(0, count == 3 ? 3 : whole.npos)); };
    switch (letters[0]) {
    case 'y': return number(count == 2 ? time.Year() % 100 : time.Year());
    case 'M': return count < 3 ? number(time.Month()) : name(monthNames[time.Month() - 1]);
    case 'd': return count < 3 ? number(time.Day()) : name(dayNames[time.DayOfWeek()]);
    case 'H': return number(time.Hour());
    case 'h': return number((time.Hour() + 11) % 12 + 1);
    case 'm': return number(time.Minute());
    case 's': return number(time.Second());
    case 'f': return FractionOfSecond(time, count);
    case 'z': return OffsetFromUtc(time, count);
    case 't': return std::string(time.Hour() < 12 ? "AM" : "PM").substr(0, count);
    default: return std::string(letters);
    }
}

std::string Global::DateTime::ToString(const ::DateTime& time, std::string_view format)
{
    static constexpr std::pair<std::string_view, std::string_view> patterns[] = {
        {"s", "yyyy-MM-ddTHH:mm:ss"},
        {"u", "yyyy-MM-dd HH:mm:ssZ"},
        {"d", "MM/dd/yyyy"},
        {"D", "dddd, dd MMMM yyyy"},
        {"t", "HH:mm"},
        {"T", "HH:mm:ss"},
        {"g", "MM/dd/yyyy HH:mm"},
        {"G", "MM/dd/yyyy HH:mm:ss"},
    };
    for (const auto& [letter, pattern] : patterns)
        if (format == letter)
            format = pattern;

    std::string text;
    for (size_t at = 0; at < format.size();) {
        const char letter = format[at];
        const bool isQuoted = letter == '\'' || letter == '"';
        const size_t end =
            std::min(isQuoted ? format.find(letter, at + 1) : format.find_first_not_of(letter, at), format.size());
        text +=
            isQuoted ? std::string(format.substr(at + 1, end - at - 1)) : DatePart(time, format.substr(at, end - at));
        at = end + isQuoted;
    }
    return text;
}

bool Global::CheckCultureInfo()
{
    const std::string& culture = Application::Machine().culture;
    return StringExts::ContainsIgnoreCase(culture, "th") || culture == "ar" || culture.starts_with("ar-");
}

// --- Nothing calls these yet ---

int64_t Global::ParseLong(std::string_view text, int32_t style)
{
    return ReadOrThrow<int64_t>(text, style);
}

float Global::ParseFloat(std::string_view text, int32_t style)
{
    return ReadOrThrow<float>(text, style);
}

double Global::ParseDouble(std::string_view text, int32_t style)
{
    return ReadOrThrow<double>(text, style);
}
} // namespace Ombrine
