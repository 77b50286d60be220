#pragma once
#include "core/ids.h"
#include "core/ids/battle.h"
#include "engine/base/Fields.h"

// One override of an actor's animation speed. Whoever asked for it hands it back to end it.
struct AnimationSpeedAuth {
    using Priority = ids::AnimationSpeedAuth_Priority;

    int64_t entityID = -1;

    // The frame of the request under sync, and otherwise its real time in seconds.
    float timeStamp = 0;

    float speed = 0;
    Priority priority = Priority::low;

    // Compares time stamp and speed with a tolerance, and ignores the entity.
    bool operator==(const AnimationSpeedAuth& other) const;

    FIELDS(AnimationSpeedAuth, entityID, timeStamp, speed, priority)
};
