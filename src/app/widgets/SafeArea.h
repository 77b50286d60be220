#pragma once
#include "engine/scene/Component.h"

// Anchors its rectangle to the part of the screen that no notch covers. It does so once, when it is created. No
// template has this component yet.
class SafeArea : public Component {
public:
    void OnCreated() override;

    bool ignoreWidthSafeArea = false;  // keeps the full width of the screen
    bool ignoreHeightSafeArea = false; // keeps the full height
    FIELDS_OF(SafeArea, Component, ignoreWidthSafeArea, ignoreHeightSafeArea)
};
