#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

namespace core {
// An exact decimal number, for money: a whole number of at most 96 bits (28 digits at least) with up to 28 decimal
// places. What has more digits is rounded to the nearest, halves to even; what is too large throws std::overflow_error.
// Each value has one form, without trailing zeros.
class Decimal {
public:
    constexpr Decimal() = default;

    template <class Whole>
        requires std::is_integral_v<Whole>
    constexpr Decimal(Whole value) : Decimal(__int128{value}, 0)
    {}

    explicit Decimal(float value);                          // its first 7 digits: 0.05f becomes 0.05
    explicit Decimal(double value);                         // its first 15 digits
    static Decimal Scaled(__int128 digits, int32_t places); // digits / 10^places

    // White space around it, a sign, commas between the digits and an exponent are accepted.
    static std::optional<Decimal> Parse(std::string_view text);
    std::string ToString() const; // "-1234.5"

    // Kept to a number of decimal places.
    Decimal Floor(int32_t places = 0) const;
    Decimal Ceiling(int32_t places = 0) const;
    Decimal Truncate(int32_t places = 0) const;
    Decimal Round(int32_t places = 0) const; // halves to even

    explicit operator int64_t() const; // without the fraction; throws std::overflow_error
    explicit operator int32_t() const;
    explicit operator double() const;

    explicit operator float() const { return static_cast<float>(static_cast<double>(*this)); }

    Decimal operator-() const;
    friend Decimal operator+(const Decimal& a, const Decimal& b);

    friend Decimal operator-(const Decimal& a, const Decimal& b) { return a + -b; }

    friend Decimal operator*(const Decimal& a, const Decimal& b);
    friend Decimal operator/(const Decimal& a, const Decimal& b); // throws DivideByZero

    Decimal& operator+=(const Decimal& other) { return *this = *this + other; }

    Decimal& operator-=(const Decimal& other) { return *this = *this - other; }

    friend bool operator==(const Decimal& a, const Decimal& b) = default;
    friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);

    __int128 Digits() const { return m_digits; }

    int32_t Places() const { return m_places; }

private:
    constexpr Decimal(__int128 digits, int32_t places) : m_digits(digits), m_places(places) {}

    Decimal Cut(int32_t places, int32_t (*step)(__int128 kept, __int128 rest, __int128 unit)) const;

    __int128 m_digits = 0;
    int32_t m_places = 0;
};
} // namespace core
