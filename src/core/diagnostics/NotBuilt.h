#pragma once
#include <string_view>
#include <utility>

// Logs a warning that the function `what` is not built yet. Each name is logged only once.
void ReportNotBuilt(std::string_view what);

// Stands in for the body of a function that is still to be written. Pass the function's name and a neutral result, and
// return the call's result. The name is logged once, and `neutral` is returned.
template <class T>
T NotBuilt(std::string_view what, T neutral)
{
    ReportNotBuilt(what);
    return neutral;
}

// Stands in for the body of a function that returns nothing.
inline void NotBuilt(std::string_view what)
{
    ReportNotBuilt(what);
}
