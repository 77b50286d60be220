// Finds out which language the system speaks.
#include "engine/system/Application.h"

#include <algorithm>
#include <cstdlib>

namespace engine {
namespace {
std::string_view Environment(const char* name)
{
    const char* value = std::getenv(name);
    return value ? value : "";
}

// Returns the locale whose language the system's programs speak, such as "de_DE.UTF-8", or an empty text.
std::string_view SystemLocale()
{
    std::string_view locale;
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (locale = Environment(name); !locale.empty())
            break;
    if (locale.empty() || locale.starts_with("C.") || locale == "C" || locale == "POSIX")
        return {};

    // Holds several languages between colons, the favourite first.
    const std::string_view favourites = Environment("LANGUAGE");
    return favourites.empty() ? locale : favourites.substr(0, favourites.find(':'));
}
} // namespace

void Application::FollowSystemLanguage()
{
    const std::string_view locale = SystemLocale();
    std::string culture(locale.substr(0, locale.find_first_of(".@")));
    std::ranges::replace(culture, '_', '-');
    const std::string language = culture.substr(0, culture.find('-'));
    const auto isOfLanguage = [&](std::string_view each) { return each.substr(0, each.find('-')) == language; };
    const auto found = std::ranges::find_if(SystemCultures, isOfLanguage);
    if (found == std::end(SystemCultures))
        return;
    Machine().language = int32_t(found - std::begin(SystemCultures));
    Machine().culture = culture == language ? std::string(*found) : culture;
}
} // namespace engine
