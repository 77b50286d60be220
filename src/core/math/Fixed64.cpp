#include "core/math/Fixed64.h"

#include "core/math/Decimal.h"

#include <stdexcept>

#include <fmt/format.h>

const core::Decimal Fixed64::Precision(FromRaw(1));

Fixed64::Fixed64(const core::Decimal& value)
{
    m_rawValue = static_cast<int64_t>(value * core::Decimal(ONE));
}

Fixed64::operator core::Decimal() const
{
    return core::Decimal(m_rawValue) / core::Decimal(ONE);
}

std::string Fixed64::ToString() const
{
    constexpr uint64_t tenPlaces = 10'000'000'000;
    const uint64_t size = Size(*this);
    const uint64_t places = static_cast<uint64_t>(
        (static_cast<unsigned __int128>(static_cast<uint32_t>(size)) * tenPlaces + ONE / 2) >> FRACTIONAL_PLACES);
    std::string text = fmt::format("{}{}.{:010}", m_rawValue < 0 ? "-" : "",
                                   (size >> FRACTIONAL_PLACES) + places / tenPlaces, places % tenPlaces);
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.')
        text.pop_back();
    return text;
}
