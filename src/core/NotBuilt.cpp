#include "core/NotBuilt.h"

#include "engine/Log.h"

#include <set>

void ReportNotBuilt(std::string_view what)
{
    static std::set<std::string, std::less<>> told;
    if (told.emplace(what).second)
        Log::Warning("{} is not built yet", what);
}
