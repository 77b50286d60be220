#pragma once
#include "core/ids.h"
#include "core/ids/controls.h"
#include "engine/math/Math.h"

#include <string>

// Where the player has put one on-screen control, and how large it is.
struct ControlSettingData {
    static constexpr char SEPERATOR = ';';

    bool IsNone() const { return controlType == ControlSettingType::None; }

    // Returns the five values as text, such as "9;2;-210.50;240.00;15".
    std::string Serialize() const;

    // Reads such a text, with "." or "," as the decimal sign. Returns false when it is malformed. A malformed or empty
    // text leaves the record as it is.
    bool Deserialize(std::string_view text);

    void Reset() { *this = {}; }

    ControlSettingType controlType{};
    AnchorType anchorType{};

    // Relative to the bottom corner of the screen that anchorType names.
    Vec2 anchorPosition;

    // The change against the normal size: 20 is a scale of 1.2.
    int32_t scalePercent = 0;
};
