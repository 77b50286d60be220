#pragma once
#include <cstdint>

namespace bots {
// How well a player follows a fighter's plan. The defaults belong to one who makes no mistakes, and the shares are
// percentages.
struct OpponentSkill {
    // How long it takes until the player answers what the opponent does.
    int32_t reactionFrames = 12;

    // The share of the planned guards that succeed in time.
    int32_t guard = 100;

    // The share of the first blows that are followed by the next ones.
    int32_t followUp = 100;

    // The share of decisions in which the player only steps about.
    int32_t hesitation = 0;

    // How many frames a good moment for a finish or an ultimate lasts on average until the player takes it.
    int32_t specialFrames = 5;
};

// Returns how good an opponent is right for a player of this rating. It gets better with the rating, up to the
// defaults.
OpponentSkill SkillFor(int32_t rating);
} // namespace bots
