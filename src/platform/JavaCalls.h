#pragma once
#include "engine/base/Fwd.h"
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
