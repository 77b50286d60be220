#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

namespace engine {
struct Canvas : Component {
    enum class Mode { Overlay, Camera, World } mode = Mode::Overlay;
    Ref<engine::Camera> camera;
    bool overrideSorting = false;
    int32_t sortingOrder = 0;
    Vec2 referenceSize{1920, 1080};
    float match = 0;           // what the scale follows: 0 the width, 1 the height
    float ScaleFactor() const; // pixels per unit
    Ref<Canvas> Root() const;

    FIELDS_OF(Canvas, Component, mode, camera, overrideSorting, sortingOrder, referenceSize, match)

private:
    void OnAttached() override;
};
NAMES(Canvas::Mode, Overlay, Camera, World)

struct CanvasGroup : Component {
    float alpha = 1;
    bool interactable = true, receivesTaps = true;

    FIELDS_OF(CanvasGroup, Component, alpha, interactable, receivesTaps)

private:
    void OnAttached() override;
};
} // namespace engine
