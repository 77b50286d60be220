#pragma once
#include "core/ids.h"
#include "engine/Component.h"

// A fighter, as far as what follows it needs to know: a component that looks somewhere.
struct Figure {
    virtual ~Figure() = default;
    virtual Movement_Direction Facing() const = 0;

    Transform* Body() const { return dynamic_cast<const Component&>(*this).transform; }
};
