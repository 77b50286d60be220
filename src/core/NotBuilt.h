#pragma once
#include <string_view>
#include <utility>

// All that stands in a body which is still to be written: returned with the name of the function,
// "ShopManager::BuyCount", and the neutral value. Says so once in the log.
void ReportNotBuilt(std::string_view what);

template <class T>
T NotBuilt(std::string_view what, T neutral)
{
    ReportNotBuilt(what);
    return neutral;
}

inline void NotBuilt(std::string_view what)
{
    ReportNotBuilt(what);
}
