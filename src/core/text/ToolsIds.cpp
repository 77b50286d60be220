#include "core/text/ToolsIds.h"

#include <array>
#include <stdexcept>
#include <string>

namespace Ombrine {
std::string_view Tools::GetAnimationStateName(Ombrine_AnimationState state)
{
    static const auto animationStateNames = [] {
        std::array<std::string, 103> names;
        for (size_t i = 0; i < names.size(); ++i) {
            names[i] = engine::NameOf(static_cast<Ombrine_AnimationState>(i));
            if (names[i].empty())
                names[i] = std::to_string(i);
        }
        return names;
    }();
    const auto index = static_cast<size_t>(state);
    return index < animationStateNames.size() ? animationStateNames[index] : std::string_view();
}

// --- Nothing calls these yet ---

// The stats are numbered from 0 without gaps, so a stat's number is its place.
int32_t Tools::GetBattleStatOutputIndex(BattleStat stat)
{
    const auto index = static_cast<int32_t>(stat);
    if (index < 0 || index >= GetBattleStatOutputCount())
        throw std::out_of_range("no battle stat has the number " + std::to_string(index));
    return index;
}
} // namespace Ombrine
