#include "lobby/history/SeasonDropdown.h"

#include "core/text/StringFormatter.h"
#include "engine/ui/Dropdown.h"

void ListSeasons(Dropdown& list, int32_t currentSeason, std::string_view separator)
{
    // The current season comes from the server, so the list needs a bound.
    constexpr size_t MostSeasons = 1000;
    list.options.clear();
    for (int32_t season = currentSeason; season >= 1 && list.options.size() < MostSeasons; --season)
        list.options.push_back(FormatTag("System.Corvane.BattleLog.SeasonValue.Name", season));
    if (!list.options.empty())
        list.options.front().append(separator).append(FormatTag("System.Corvane.BattleLog.CurrentSeason.Name"));
}

void SelectSeason(Dropdown& list, int32_t currentSeason, int32_t season)
{
    list.SetQuietly(-1);
    if (season >= 1 && season <= currentSeason)
        list.SetQuietly(currentSeason - season);
}
