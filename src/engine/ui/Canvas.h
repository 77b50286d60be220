#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

namespace engine {
// The root of a piece of user interface: graphics are drawn and hit only below a canvas.
//
// Graphics lie in this order, from the most to the least decisive: the `front` layers of DefineLayers over all
// others, then the canvas's sorting order, then the order of the tree.
//
// A canvas below another canvas lies in the outer one's rectangle and takes its mode, camera and scale.
struct Canvas : Component {
    enum class Mode {
        Overlay, // fills the screen; its world positions are pixels
        Camera,  // fills the screen; its world positions lie in front of `camera`
        World,   // stands in the scene, but nothing there hides it
    };

    Mode mode = Mode::Overlay;

    // Without a camera, Mode::Camera acts as Mode::Overlay, and Mode::World uses the main camera.
    Ref<engine::Camera> camera;

    // A canvas below another uses its own `sortingOrder` only when this is set.
    bool overrideSorting = false;

    // A higher order is drawn later and hit first.
    int32_t sortingOrder = 0;

    // The screen size, in pixels, at which one unit is one pixel.
    Vec2 referenceSize{1920, 1080};

    // What the scale follows: 0 is the screen's width, 1 its height. With -1 it follows the smaller of the two ratios,
    // so that the reference size fits into a screen of any shape.
    float match = 0;

    // The pixels per unit of the root canvas, which is 1 in Mode::World and otherwise
    // (width / reference width)^(1 - match) * (height / reference height)^match.
    float ScaleFactor() const;

    // The outermost canvas above this one, or this one when there is none.
    Ref<Canvas> Root() const;

    FIELDS_OF(Canvas, Component, mode, camera, overrideSorting, sortingOrder, referenceSize, match)

private:
    void OnAttached() override;
};
NAMES(Canvas::Mode, Overlay, Camera, World)

// Fades or locks its object and everything below. Nested groups combine; a disabled group has no effect.
struct CanvasGroup : Component {
    // Multiplies the alpha of the graphics. An invisible graphic still receives taps.
    float alpha = 1;

    // When false, the widgets look disabled and do nothing, but still keep taps from what lies behind them.
    bool interactable = true;

    // When false, taps go through to what lies behind.
    bool receivesTaps = true;

    FIELDS_OF(CanvasGroup, Component, alpha, interactable, receivesTaps)

private:
    void OnAttached() override;
};
} // namespace engine
