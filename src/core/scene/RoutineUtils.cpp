#include "core/scene/RoutineUtils.h"

#include "engine/base/Assert.h"
#include "engine/scene/Component.h"

static Routine RunThrowingIterator(Routine inner, std::function<void(std::exception_ptr)> done)
{
    std::exception_ptr error;
    try {
        co_await inner;
    } catch (...) {
        error = std::current_exception();
    }
    done(error);
}

RoutineHandle RoutineUtils::StartThrowingRoutine(Component* host, Routine inner,
                                                 std::function<void(std::exception_ptr)> done)
{
    ASSERT(host, "a routine runs on a component");
    return host->StartRoutine(RunThrowingIterator(std::move(inner), std::move(done)));
}
