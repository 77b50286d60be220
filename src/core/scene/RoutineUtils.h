#pragma once
#include "engine/scene/Routine.h"

// Starts routines whose exceptions the caller wants to handle.
struct RoutineUtils {
    // Runs `inner` on `host`, which must not be null. Afterwards `done` receives the exception that ended the routine,
    // or null when the routine finished normally. `done` is not called when the routine is stopped, or when `host` is
    // inactive and nothing starts.
    static RoutineHandle StartThrowingRoutine(Component* host, Routine inner,
                                              std::function<void(std::exception_ptr)> done);
};
