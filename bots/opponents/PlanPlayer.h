#pragma once
#include "bots/opponents/FighterPlan.h"
#include "bots/opponents/PadInput.h"
#include "bots/opponents/Skill.h"
#include "engine/math/Random.h"

#include <deque>

namespace bots {
// Plays a fighter of any running fight by its plan, with the reactions of a person: it decides a few times a second, by
// what it has seen of the opponent a moment ago. The same seed plays the same fight. Make one for each round.
class PlanPlayer {
public:
    PlanPlayer(Fighter fighter, int32_t seed, const OpponentSkill& skill = {});

    // Returns what the player does in the next frame. Call it once a frame.
    PadInput Next(const Character& fighter, const Character& opponent);

private:
    using When = PlannedMove::When;

    // What can be seen of the opponent in one frame.
    struct Sight {
        static Sight Of(const Character& opponent);

        float x = 0;
        float normalizedHp = 1;
        bool isAttacking = false;

        // The opponent reels from a blow, and has no roll left to get out of it.
        bool isHelpless = false;

        // Nothing meets an opponent who rolls or gets up.
        bool isInvincible = false;

        // The opponent casts a finish.
        bool isFinishing = false;

        // The opponent waits for a blow, to answer it.
        bool isAwaiting = false;

        // The opponent disappears, and strikes from anywhere.
        bool isVanishing = false;

        // Where the ground glows before it erupts.
        std::vector<float> marks;

        // Where projectiles fly, and where traps lie.
        std::vector<float> shots;
        std::vector<float> traps;
    };

    bool Chance(int32_t percent);
    void Hold(PadInput input, int32_t frames, bool isTapping = false);
    void Decide(const Character& fighter);

    // Steps back and forth, as somebody does who doesn't know what to do next.
    void Hesitate(const Character& fighter);

    // Answers what the opponent does, and tells whether there was anything to answer.
    bool AvoidsDanger(const Character& fighter);
    void AnswerFinish(const Character& fighter);
    bool Attacks(const Character& fighter);

    // Casts the finish or the ultimate for which the player has saved rage, once it would land.
    bool SpendsRage(const Character& fighter);
    void ChooseSpecial();

    // Goes where the fighter likes to stand. Who is behind late in the round must get closer.
    void TakePosition(const Character& fighter);

    // Chooses among the moves for this situation, and tells whether one makes sense now.
    bool Performs(When when, const Character& fighter);

    float Distance(const Character& fighter) const;
    bool IsAttacked(const Character& fighter) const;
    bool IsShotAt(const Character& fighter) const;
    bool IsOnDangerousGround(const Character& fighter) const;

    const FighterPlan& m_plan;
    const OpponentSkill m_skill;
    Random m_dice;
    int32_t m_frame = 0;

    // What the player has seen lately. The first is what it acts upon.
    std::deque<Sight> m_sights;
    bool m_seesFinish = false;

    PadInput m_held;
    int32_t m_framesLeft = 0;
    bool m_isTapping = false;
    AnimationState m_next = AnimationState::None;

    // The finish or the ultimate: what the player saves rage for.
    AnimationState m_special = AnimationState::None;
    float m_reach = 0;
};
} // namespace bots
