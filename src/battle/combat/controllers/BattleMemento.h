#pragma once
#include "battle/combat/skills/SkillBaseInfoMemento.h"
#include "battle/combat/timers/TimerList.h"
#include "battle/entities/base/Part.h"
#include "core/ids/battle.h"

// What a round changes in a battle component.
struct BattleMemento {
    // The skill that is being cast, or null.
    Ref<Skill> currentSKill;

    // The combo's next step while the window for it is open.
    Ref<Skill> keepComboAttack;

    Ref<Skill> attackStartSkill; // the game doesn't read this

    // The last skill that was cast was no linked one. The game doesn't read this.
    bool isCastingNewSkill = false;

    // What was pressed during a skill. MAX and None mean nothing.
    AnimationState reservedSkill = AnimationState::MAX;
    AnimationState reservedActionState = AnimationState::None;
    Movement_Direction reservedActionDir = Movement_Direction::None;

    // The attack button was down in the last frame of a skill.
    bool isAttackHeld = false;

    // The taps on it during a combo that still wait for their blow.
    int32_t comboTaps = 0;

    // The game clock at the last emergency roll.
    float lastRollTime = 0;

    bool IsEmergencyRoll = false;

    // A roll or dodge was asked for in the air, and follows on landing.
    bool airborneRolling = false;
    bool airborneDodge = false;

    float lastInfinityComboTime = 0; // the game doesn't read this
    float GuardTime = 0;             // the game doesn't read this
    int32_t lastGuardFrame = 0;
    Fixed64 guardPoint;
    Fixed64 ragePoint;

    // The timers and the skills hold the rest, which only a saved copy has filled in.
    TimerList::Snapshot timers;
    std::vector<SkillBaseInfoMemento> skillBaseMemento;

    FIELDS(BattleMemento, currentSKill, keepComboAttack, attackStartSkill, isCastingNewSkill, reservedSkill,
           reservedActionState, reservedActionDir, isAttackHeld, comboTaps, lastRollTime, IsEmergencyRoll,
           airborneRolling, airborneDodge, lastInfinityComboTime, GuardTime, lastGuardFrame, guardPoint, ragePoint,
           timers, skillBaseMemento)
};
