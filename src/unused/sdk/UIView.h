#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"

#include <functional>

namespace VelquorS {
using UIViewState = ids::VelquorS_UIViewState;

// Shows one of the SDK's native views, chosen by its location number.
struct UIView {
    using UIViewDelegate = std::function<void(UIViewState)>;

    // The callback hears every report of the view. UIViewRotation acts only for a view that has a callback.
    static void Show(int32_t location, UIViewDelegate callback);
};

// Registers a delegate for a view's reports, for the process, and returns its handler number.
struct UIViewCallback {
    // Lets the screen rotate while the view is open, if its location is marked so.
    static int32_t SetUIViewCallback(int32_t location, UIView::UIViewDelegate callback);
    static int32_t SetUIViewCallback(UIView::UIViewDelegate callback);
};
} // namespace VelquorS
