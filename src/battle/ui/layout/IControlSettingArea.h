#pragma once
#include "engine/base/Fwd.h"

struct IControlSettingable;

// A part of the layout editor that no control may cover.
struct IControlSettingArea {
    virtual ~IControlSettingArea() = default;

    virtual RectTransform* TargetRectTransform() const = 0;

    // Is false when the touch area of `other` overlaps or touches this area. A hidden area allows everything.
    virtual bool IsAllowPlace(const IControlSettingable* other) const = 0;
};
