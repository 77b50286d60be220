#pragma once
#include <cstdint>

class UIUnit_Currency_canvas;

namespace GameData {
class MysteryBoxData;
}

// What it costs not to wait for a mystery box.
struct MysteryBoxPrice {
    // The price of unlocking the box while another one is unlocking.
    static MysteryBoxPrice ToUnlock(const GameData::MysteryBoxData& box);

    // The price of opening an unlocking box at this moment. Every minute that has begun is charged.
    static MysteryBoxPrice ToFinish(const GameData::MysteryBoxData& box);

    double Amount() const;
    void Show(UIUnit_Currency_canvas& unit) const;

    int32_t currency = 0;
    float each = 0;
    int64_t times = 1;
};
