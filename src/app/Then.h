#pragma once
#include "engine/Object.h"

#include <functional>

// A callback that falls away with its screen: {this, [this] { ... }}. The only kind that calls and popups are given.
template <class... Shown>
struct Then {
    Ref<Object> screen;
    std::function<void(Shown...)> show;

    void operator()(Shown... shown) const
    {
        if (!screen || !show)
            return;
        const auto call = show; // it may open its popup again, which puts another Then into this place
        call(std::move(shown)...);
    }
};
