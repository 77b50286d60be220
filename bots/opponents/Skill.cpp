/*
 * Blends a beginner's and an expert's skill by the rating, which is clamped to 0 to 1000, so
 * ratings outside act like the nearer end.
 */
#include "bots/opponents/Skill.h"

#include <algorithm>
#include <cmath>

namespace bots {
OpponentSkill SkillFor(int32_t rating)
{
    constexpr OpponentSkill Beginner{
        .reactionFrames = 30, .guard = 10, .followUp = 15, .hesitation = 55, .specialFrames = 300};
    constexpr OpponentSkill Expert;
    constexpr double ExpertRating = 1000;

    const double progress = std::clamp(rating / ExpertRating, 0.0, 1.0);
    const auto at = [&](int32_t OpponentSkill::* part) {
        // At 500 reactionFrames is 21, halfway from 30 to 12, and followUp is 57.5, which rounds
        // to 58.
        return static_cast<int32_t>(std::lround(std::lerp(Beginner.*part, Expert.*part, progress)));
    };
    return {.reactionFrames = at(&OpponentSkill::reactionFrames),
            .guard = at(&OpponentSkill::guard),
            .followUp = at(&OpponentSkill::followUp),
            .hesitation = at(&OpponentSkill::hesitation),
            .specialFrames = at(&OpponentSkill::specialFrames)};
}
} // namespace bots
