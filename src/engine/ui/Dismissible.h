#pragma once
#include "engine/scene/Component.h"

namespace engine {
// Marks what opens over a screen without being a screen itself: a list, a panel or a tooltip. While its object is
// active, the back key dismisses it and does nothing else.
struct Dismissible : Component {
    virtual void Dismiss() { object->SetActive(false); }

    FIELDS_OF(Dismissible, Component)
};
} // namespace engine
