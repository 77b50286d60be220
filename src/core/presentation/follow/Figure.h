#pragma once
#include "core/ids.h"
#include "engine/scene/Component.h"

// The interface through which cameras and effects see a fighter. Only a Component may implement it.
struct Figure {
    virtual ~Figure() = default;
    virtual Movement_Direction Facing() const = 0;

    Transform* Body() const { return dynamic_cast<const Component&>(*this).transform; }
};
