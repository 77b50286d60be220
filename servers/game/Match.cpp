#include "servers/game/Match.h"

#include <algorithm>

namespace servers {
std::array<Match::Slot, Match::TeamSize> Match::Side::LineUp() const
{
    std::array<Slot, TeamSize> lineUp = slots;
    std::ranges::stable_sort(lineUp, {}, &Slot::order);
    return lineUp;
}
} // namespace servers
