#include "app/widgets/UIMultiTouchEvent.h"

#include "engine/system/Input.h"

#include <cmath>

REGISTER(UIMultiTouchEvent);

void UIMultiTouchEvent::OnFrame()
{
    const std::vector<Touch>& touches = Input::Touches();
    if (touches.size() < 2) {
        m_fOldZoomDist = 0;
        if (EndMultiTouch)
            EndMultiTouch();
        return;
    }
    if (StartMultiTouch)
        StartMultiTouch();
    const Vec2 between = touches[1].position - touches[0].position;
    m_fNowZoomDist = std::hypot(between.x, between.y);
    if (onZoomFunc && m_fOldZoomDist != 0 && m_fOldZoomDist != m_fNowZoomDist)
        onZoomFunc(m_fNowZoomDist - m_fOldZoomDist);
    m_fOldZoomDist = m_fNowZoomDist;
}

// --- Nothing calls these yet ---

void UIMultiTouchEvent::Initialize(std::function<void()> startZoom, std::function<void()> endZoom,
                                   std::function<void(float)> zoomFunc)
{
    StartMultiTouch = std::move(startZoom);
    EndMultiTouch = std::move(endZoom);
    onZoomFunc = std::move(zoomFunc);
}
