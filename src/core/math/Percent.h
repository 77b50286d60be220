#pragma once
#include <cstdint>

// Tables and settings hold shares in hundredths of a percent. Dividing gives the float nearest to the percentage, which
// is shown as "8.1". A product with 0.01f would often show as "8.099999".
constexpr float ToPercent(int32_t hundredths)
{
    return static_cast<float>(hundredths) / 100.0f;
}
