#pragma once
#include "engine/Routine.h"

struct RoutineUtils {
    // Runs the routine on `host` and tells `done` what ended it: an error, or nothing when it came to its end.
    static RoutineHandle StartThrowingRoutine(Component* host, Routine inner,
                                              std::function<void(std::exception_ptr)> done);
};
