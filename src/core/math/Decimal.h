#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

namespace core {
// An exact decimal number, for money: an integer of up to 96 bits (28 or 29 digits) with up to 28 decimal places. A
// result with more digits is rounded to the nearest value, halves to even. A result that is too large throws
// std::overflow_error. Trailing zeros are not kept, so 1.50 and 1.5 are the same in every respect.
class Decimal {
public:
    constexpr Decimal() = default;

    template <class Whole>
        requires std::is_integral_v<Whole>
    constexpr Decimal(Whole value) : Decimal(__int128{value}, 0)
    {}

    // Rounds to 7 significant digits, so 0.05f becomes exactly 0.05. Throws std::overflow_error for a value that is too
    // large, infinite or NaN.
    explicit Decimal(float value);

    // Rounds to 15 significant digits. Throws std::overflow_error for a value that is too large, infinite or NaN.
    explicit Decimal(double value);

    // Returns digits / 10^places.
    static Decimal Scaled(__int128 digits, int32_t places);

    // Accepts surrounding white space, a sign, thousands separators and an exponent. Returns nullopt when the text is
    // not a number or the number is too large.
    static std::optional<Decimal> Parse(std::string_view text);

    // Writes all digits, without thousands separators or an exponent: "-1234.5".
    std::string ToString() const;

    // Floor, Ceiling, Truncate and Round keep `places` decimal places. A negative `places` counts as 0.
    Decimal Floor(int32_t places = 0) const;
    Decimal Ceiling(int32_t places = 0) const;
    Decimal Truncate(int32_t places = 0) const;

    // Rounds halves to even.
    Decimal Round(int32_t places = 0) const;

    // The integer conversions truncate towards zero, and throw std::overflow_error when the result doesn't fit.
    explicit operator int64_t() const;
    explicit operator int32_t() const;

    explicit operator double() const;

    explicit operator float() const { return static_cast<float>(static_cast<double>(*this)); }

    Decimal operator-() const;
    friend Decimal operator+(const Decimal& a, const Decimal& b);

    friend Decimal operator-(const Decimal& a, const Decimal& b) { return a + -b; }

    friend Decimal operator*(const Decimal& a, const Decimal& b);

    // Throws DivideByZero when `b` is 0.
    friend Decimal operator/(const Decimal& a, const Decimal& b);

    Decimal& operator+=(const Decimal& other) { return *this = *this + other; }

    Decimal& operator-=(const Decimal& other) { return *this = *this - other; }

    friend bool operator==(const Decimal& a, const Decimal& b) = default;
    friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);

    // The value equals Digits() / 10^Places().
    __int128 Digits() const { return m_digits; }

    int32_t Places() const { return m_places; }

private:
    constexpr Decimal(__int128 digits, int32_t places) : m_digits(digits), m_places(places) {}

    // Drops the digits after `places` decimal places. `step` returns the rounding correction: -1, 0 or 1.
    Decimal Cut(int32_t places, int32_t (*step)(__int128 kept, __int128 rest, __int128 unit)) const;

    __int128 m_digits = 0;
    int32_t m_places = 0;
};
} // namespace core
