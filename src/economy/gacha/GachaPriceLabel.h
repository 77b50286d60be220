#pragma once
#include "engine/base/Fwd.h"

#include <cstdint>

class UIUnit_Currency_canvas;

// What a summon button says.
struct GachaPriceLabel {
    int32_t drawCount = 0;
    int32_t currencyCode = 0;
    int32_t price = 0;

    void Show(engine::Text& caption, UIUnit_Currency_canvas& priceUnit) const;
};
