#pragma once
#include "engine/base/Object.h"

#include <functional>

// A callback that is skipped once its owner has been destroyed. Write it as {this, [this] { ... }}. Web calls and
// popups take their callbacks in this form. Calling an empty Then does nothing.
//
// It suits what settles something: money, items, purchases, the way into a match. What only shows is a ThenIfHere.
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

// The player's stay in one scene. A new one begins with each change of scene, also when he comes back.
class Visit {
public:
    bool IsOver() const { return m_number != s_current; }

    // The SceneManager calls this.
    static void BeginNext() { ++s_current; }

private:
    static inline int64_t s_current = 0;

    int64_t m_number = s_current;
};

// A Then that is also skipped once the player has left the scene in which it was made. Write it where any Then is
// taken:
//
//     web->SendRewardBox(itemIndex, ThenIfHere{this, [](auto rewards) { ... }});
//
// Nothing may wait for it: a guard asks WebCall::IsPending, and a cover ends with its request.
template <class Show>
struct ThenIfHere {
    Ref<Object> screen;
    Show show;
    Visit visit{};

    template <class... Shown>
    operator Then<Shown...>() const
    {
        return {screen, [visit = visit, show = show](Shown... shown) {
                    if (!visit.IsOver())
                        show(std::forward<Shown>(shown)...);
                }};
    }
};
