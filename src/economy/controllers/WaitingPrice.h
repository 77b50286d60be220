#pragma once
#include "core/time/DateTime.h"
#include "engine/base/Fwd.h"

#include <optional>

class UIUnit_Currency_canvas;

// What it costs not to wait: for a level-up, or for a mystery box.
struct WaitingPrice {
    // How often `each` is charged at this moment.
    int64_t Times() const;

    // The whole price at this moment.
    double Amount() const;

    // Keeps the price in the unit current. `cover` lies over the button for as long as the player can't pay the price.
    void Show(UIUnit_Currency_canvas& unit, SceneObject* cover = nullptr) const;

    int32_t currency = 0;
    float each = 0;

    // With an end, `each` is charged for every begun minute until then. A fraction of a second begins none.
    std::optional<DateTime> end;
};
