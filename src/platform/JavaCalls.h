#pragma once
#include "engine/base/Fwd.h"
#include "engine/base/Log.h"
#include "engine/services/Java.h"

using JavaObject = std::shared_ptr<java::Object>;

// Calls a method and converts its result. A null target throws java::Error, as it would in Java.
template <class Result>
Result CallJava(const JavaObject& target, std::string_view method, java::Arguments arguments = {})
{
    if (!target)
        throw java::Error(std::string(method) + " was called on null");
    return java::As<Result>(target->Call(method, std::move(arguments)));
}

// Runs `calls` for a service that the game can do without, such as statistics. When one of them throws java::Error, the
// rest is left out, and `complaint` is logged with the reason.
template <class Calls>
void TryJava(std::string_view complaint, const Calls& calls)
{
    try {
        calls();
    } catch (const java::Error& error) {
        Log::Warning("{}: {}", complaint, error.what());
    }
}
