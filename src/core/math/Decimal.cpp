#include "core/math/Decimal.h"

#include "core/math/DivideByZero.h"

#include <array>
#include <cmath>
#include <stdexcept>

#include <fmt/format.h>

namespace core {
namespace {
using Magnitude = unsigned __int128;
constexpr int32_t MaxPlaces = 28;
constexpr Magnitude MaxDigits = (Magnitude{1} << 96) - 1;

constexpr std::array<__int128, 30> PowersOfTen = [] {
    std::array<__int128, 30> powers{1};
    for (size_t i = 1; i < powers.size(); ++i)
        powers[i] = powers[i - 1] * 10;
    return powers;
}();

Magnitude Size(__int128 value)
{
    return value < 0 ? -static_cast<Magnitude>(value) : static_cast<Magnitude>(value);
}

// A number of 224 bits: it holds any product, and any value moved by 28 places.
struct Wide {
    std::array<uint32_t, 7> limbs{}; // the lowest first

    explicit Wide(Magnitude value)
    {
        for (int32_t i = 0; i < 4; ++i)
            limbs[i] = static_cast<uint32_t>(value >> (32 * i));
    }

    bool Fits() const { return !(limbs[3] | limbs[4] | limbs[5] | limbs[6]); }

    Magnitude Low() const { return Magnitude{limbs[2]} << 64 | Magnitude{limbs[1]} << 32 | limbs[0]; }

    void MultiplyBy(uint32_t factor)
    {
        uint64_t carry = 0;
        for (uint32_t& limb : limbs) {
            carry += uint64_t{limb} * factor;
            limb = static_cast<uint32_t>(carry);
            carry >>= 32;
        }
    }

    uint32_t DivideBy(uint32_t divisor)
    {
        uint64_t rest = 0;
        for (size_t i = limbs.size(); i-- > 0;) {
            rest = rest << 32 | limbs[i];
            limbs[i] = static_cast<uint32_t>(rest / divisor);
            rest %= divisor;
        }
        return static_cast<uint32_t>(rest);
    }

    void Add(const Wide& other, size_t shift = 0)
    {
        uint64_t carry = 0;
        for (size_t i = shift; i < limbs.size(); ++i) {
            carry += uint64_t{limbs[i]} + other.limbs[i - shift];
            limbs[i] = static_cast<uint32_t>(carry);
            carry >>= 32;
        }
    }

    void Subtract(const Wide& smaller)
    {
        int64_t borrow = 0;
        for (size_t i = 0; i < limbs.size(); ++i) {
            borrow += int64_t{limbs[i]} - smaller.limbs[i];
            limbs[i] = static_cast<uint32_t>(borrow);
            borrow >>= 32;
        }
    }

    std::strong_ordering operator<=>(const Wide& other) const
    {
        for (size_t i = limbs.size(); i-- > 0;)
            if (limbs[i] != other.limbs[i])
                return limbs[i] <=> other.limbs[i];
        return std::strong_ordering::equal;
    }
};

Wide Product(Magnitude a, Magnitude b)
{
    Wide sum(0);
    for (int32_t i = 0; i < 3; ++i) {
        Wide row(a);
        row.MultiplyBy(static_cast<uint32_t>(b >> (32 * i)));
        sum.Add(row, i);
    }
    return sum;
}

Wide Moved(const Decimal& value, int32_t places)
{
    Wide moved(Size(value.Digits()));
    for (int32_t i = value.Places(); i < places; ++i)
        moved.MultiplyBy(10);
    return moved;
}

// Takes off places until it fits, and rounds once at the end.
Decimal Fit(Wide value, int32_t places, bool isNegative)
{
    uint32_t last = 0;
    bool hasMore = false; // anything behind the last digit that was taken off
    while (places > 0 && (places > MaxPlaces || !value.Fits())) {
        hasMore |= last != 0;
        last = value.DivideBy(10);
        --places;
    }
    if (last > 5 || (last == 5 && (hasMore || (value.limbs[0] & 1))))
        value.Add(Wide(1));
    if (!value.Fits()) {
        if (places == 0)
            throw std::overflow_error("decimal number too large");
        return Fit(value, places, isNegative); // rounded up from 2^96 - 1, the largest that fits
    }
    const __int128 digits = static_cast<__int128>(value.Low());
    return Decimal::Scaled(isNegative ? -digits : digits, places);
}

// A number without sign and exponent.
struct Plain {
    Wide digits{0};
    int32_t places = 0;
};

// Takes it off the front of a text. None when there is no digit, or more before the point than any decimal holds.
std::optional<Plain> TakePlain(std::string_view& text)
{
    Plain plain;
    bool hasDigit = false, hasPoint = false;
    for (; !text.empty(); text.remove_prefix(1)) {
        const char c = text[0];
        if (c == '.' && !hasPoint) {
            hasPoint = true;
        } else if (c >= '0' && c <= '9') {
            hasDigit = true;
            if (plain.digits.limbs[6] >> 24) { // far beyond what fits; more digits can't change the result
                if (!hasPoint)
                    return {};
                continue;
            }
            plain.digits.MultiplyBy(10);
            plain.digits.Add(Wide(static_cast<Magnitude>(c - '0')));
            plain.places += hasPoint;
        } else if (c != ',' || !hasDigit || hasPoint) {
            break;
        }
    }
    if (!hasDigit)
        return {};
    return plain;
}

// "e-7" is -7, an empty text 0; none for anything else.
std::optional<int32_t> ReadExponent(std::string_view text)
{
    if (text.empty())
        return 0;
    if ((text[0] | 32) != 'e')
        return {};
    text.remove_prefix(1);
    const bool isNegative = text.starts_with('-');
    if (isNegative || text.starts_with('+'))
        text.remove_prefix(1);
    if (text.empty())
        return {};
    int32_t exponent = 0;
    for (char c : text) {
        if (c < '0' || c > '9')
            return {};
        exponent = std::min(exponent * 10 + c - '0', 1000);
    }
    return isNegative ? -exponent : exponent;
}
} // namespace

static Decimal ParseOrThrow(const std::string& text)
{
    if (const std::optional<Decimal> value = Decimal::Parse(text))
        return *value;
    throw std::overflow_error("no decimal number can hold " + text);
}

Decimal::Decimal(float value) : Decimal(ParseOrThrow(fmt::format("{:.6e}", value))) {}

Decimal::Decimal(double value) : Decimal(ParseOrThrow(fmt::format("{:.14e}", value))) {}

Decimal Decimal::Scaled(__int128 digits, int32_t places)
{
    if (places > MaxPlaces || Size(digits) > MaxDigits)
        return Fit(Wide(Size(digits)), places, digits < 0);
    for (; places < 0; ++places) {
        digits *= 10;
        if (Size(digits) > MaxDigits)
            throw std::overflow_error("decimal number too large");
    }
    for (; places > 0 && digits % 10 == 0; --places)
        digits /= 10;
    return {digits, places};
}

std::optional<Decimal> Decimal::Parse(std::string_view text)
{
    constexpr std::string_view space = " \t\n\r\v\f";
    const size_t start = text.find_first_not_of(space);
    if (start == text.npos)
        return {};
    text = text.substr(start, text.find_last_not_of(space) - start + 1);
    const bool isNegative = text[0] == '-';
    if (isNegative || text[0] == '+')
        text.remove_prefix(1);

    std::optional<Plain> plain = TakePlain(text);
    const std::optional<int32_t> exponent = ReadExponent(text);
    if (!plain || !exponent)
        return {};
    auto& [digits, places] = *plain;
    const bool isZero = digits <=> Wide(0) == 0;
    if (isZero)
        return Decimal();
    places -= *exponent;
    for (; places < 0; ++places) {
        if (!digits.Fits())
            return {};
        digits.MultiplyBy(10);
    }
    for (; places > 100; --places)
        digits.DivideBy(10);
    try {
        return Fit(digits, places, isNegative);
    } catch (const std::overflow_error&) {
        return {};
    }
}

std::string Decimal::ToString() const
{
    std::string text = fmt::format("{}", Size(m_digits));
    if (m_places > 0) {
        if (text.size() <= static_cast<size_t>(m_places))
            text.insert(0, m_places + 1 - text.size(), '0');
        text.insert(text.size() - m_places, 1, '.');
    }
    return m_digits < 0 ? "-" + text : text;
}

Decimal Decimal::Cut(int32_t places, int32_t (*step)(__int128 kept, __int128 rest, __int128 unit)) const
{
    if (places >= m_places)
        return *this;
    const __int128 unit = PowersOfTen[m_places - std::max(places, 0)];
    const __int128 kept = m_digits / unit;
    return Scaled(kept + step(kept, m_digits % unit, unit), std::max(places, 0));
}

Decimal Decimal::Floor(int32_t places) const
{
    return Cut(places, [](__int128, __int128 rest, __int128) { return rest < 0 ? -1 : 0; });
}

Decimal Decimal::Ceiling(int32_t places) const
{
    return Cut(places, [](__int128, __int128 rest, __int128) { return rest > 0 ? 1 : 0; });
}

Decimal Decimal::Truncate(int32_t places) const
{
    return Cut(places, [](__int128, __int128, __int128) { return 0; });
}

Decimal Decimal::Round(int32_t places) const
{
    return Cut(places, [](__int128 kept, __int128 rest, __int128 unit) {
        const Magnitude twice = Size(rest) * 2, whole = Size(unit);
        if (twice < whole || (twice == whole && kept % 2 == 0))
            return 0;
        return rest < 0 ? -1 : 1;
    });
}

Decimal::operator int64_t() const
{
    const __int128 whole = Truncate().m_digits;
    if (whole != static_cast<int64_t>(whole))
        throw std::overflow_error("decimal number too large for an integer");
    return static_cast<int64_t>(whole);
}

Decimal::operator int32_t() const
{
    const int64_t whole = static_cast<int64_t>(*this);
    if (whole != static_cast<int32_t>(whole))
        throw std::overflow_error("decimal number too large for an integer");
    return static_cast<int32_t>(whole);
}

Decimal::operator double() const
{
    return static_cast<double>(m_digits) / static_cast<double>(PowersOfTen[m_places]);
}

Decimal Decimal::operator-() const
{
    return {-m_digits, m_places};
}

Decimal operator+(const Decimal& a, const Decimal& b)
{
    const int32_t places = std::max(a.m_places, b.m_places);
    const bool isNegativeA = a.m_digits < 0, isNegativeB = b.m_digits < 0;
    Wide larger = Moved(a, places), smaller = Moved(b, places);
    if (isNegativeA == isNegativeB) {
        larger.Add(smaller);
        return Fit(larger, places, isNegativeA);
    }
    const bool isSwapped = larger < smaller;
    if (isSwapped)
        std::swap(larger, smaller);
    larger.Subtract(smaller);
    return Fit(larger, places, isSwapped ? isNegativeB : isNegativeA);
}

Decimal operator*(const Decimal& a, const Decimal& b)
{
    return Fit(Product(Size(a.m_digits), Size(b.m_digits)), a.m_places + b.m_places,
               (a.m_digits < 0) != (b.m_digits < 0));
}

// By hand, digit by digit, until nothing is left or no more digits fit.
Decimal operator/(const Decimal& a, const Decimal& b)
{
    if (b.m_digits == 0)
        throw DivideByZero();
    const Magnitude divisor = Size(b.m_digits);
    Wide quotient(Size(a.m_digits) / divisor);
    Magnitude rest = Size(a.m_digits) % divisor;
    int32_t places = a.m_places - b.m_places;
    while (places < 0 || (rest != 0 && places <= MaxPlaces && quotient.Fits())) {
        rest *= 10;
        quotient.MultiplyBy(10);
        quotient.Add(Wide(rest / divisor));
        rest %= divisor;
        ++places;
    }
    if (rest != 0) { // a last digit that only says that there is more
        quotient.MultiplyBy(10);
        quotient.Add(Wide(1));
        ++places;
    }
    return Fit(quotient, places, (a.m_digits < 0) != (b.m_digits < 0));
}

std::strong_ordering operator<=>(const Decimal& a, const Decimal& b)
{
    if ((a.m_digits < 0) != (b.m_digits < 0))
        return b.m_digits < 0 ? std::strong_ordering::greater : std::strong_ordering::less;
    const int32_t places = std::max(a.m_places, b.m_places);
    const auto order = Moved(a, places) <=> Moved(b, places);
    return a.m_digits < 0 ? 0 <=> order : order;
}
} // namespace core
