#include "core/diagnostics/NotBuilt.h"

#include "engine/base/Log.h"

#include <set>

void ReportNotBuilt(std::string_view what)
{
    static std::set<std::string, std::less<>> told;
    if (!told.contains(what) && told.emplace(what).second)
        Log::Warning("{} is not built yet", what);
}
