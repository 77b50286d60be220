#pragma once
#include "engine/base/Object.h"

#include <functional>

// A callback that is skipped once its owner has been destroyed. Write it as {this, [this] { ... }}. Web calls and
// popups take their callbacks in this form. Calling an empty Then does nothing.
template <class... Shown>
struct Then {
    // The owner of the callback. An owner that is only switched off is still called.
    Ref<Object> screen;

    std::function<void(Shown...)> show;

    void operator()(Shown... shown) const
    {
        if (!screen || !show)
            return;

        // The callback runs from a copy, because it may reopen its popup and so overwrite this Then.
        const auto call = show;
        call(std::move(shown)...);
    }
};
