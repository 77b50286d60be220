#pragma once
#include "engine/scene/Component.h"

#include <functional>

// Reports a pinch of two fingers. Any of its callbacks may be empty. No template has this component yet.
class UIMultiTouchEvent : public Component {
public:
    void OnFrame() override;

    // Nothing calls this yet.
    void Initialize(std::function<void()> startZoom, std::function<void()> endZoom,
                    std::function<void(float)> zoomFunc);

    // In every frame one of these is called: the first with two or more fingers down, the second with fewer.
    std::function<void()> StartMultiTouch;
    std::function<void()> EndMultiTouch;

    // Gets the pixels by which the fingers have spread since the last frame.
    std::function<void(float)> onZoomFunc;

    FIELDS_OF(UIMultiTouchEvent, Component)

private:
    float m_fNowZoomDist = 0;
    float m_fOldZoomDist = 0;
};
