#pragma once
#include "engine/scene/Component.h"

// Makes the canvas on its object match the screen's height on screens of 16:9 and wider, and the width on others. No
// template has this component yet.
class CanvasResolution : public Component {
public:
    void OnFrame() override;

    FIELDS_OF(CanvasResolution, Component)
};
