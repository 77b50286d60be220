#pragma once
#include "battle/Fwd.h"
#include "core/patterns/StateMachine.h"

// Changes a fighter's state, where the rules allow it. The old state has exited and the new one has entered when a call
// returns; selecting the present state does neither.
struct CharacterFSMSelector {
    static void Idle(Character& fighter);
    static void Move(Character& fighter);
    static void Damaged(Character& fighter);
    static void Stun(Character& fighter);
    static void Hold(Character& fighter);
    static void Dead(Character& fighter);
    static void GameWait(Character& fighter);
    static void TagOut(Character& fighter);
    static void Dodge(Character& fighter);

    // Is refused in the air, after a guard crash and without guard points.
    static void Guard(Character& fighter);

    // Is refused during the cool time. A roll against the facing becomes a back step, unless the fighter is hit or
    // down.
    static void Roll(Character& fighter);

    static void BackStep(Character& fighter);

    // Is refused when the pressed button's skill can't be used.
    static void Skill(Character& fighter);

    // A snapshot keeps a state as its number. Null is -1.
    static int32_t NumberOf(const StateBase<Character>* state);
    static StateBase<Character>* StateOf(int32_t number);

    // Nothing calls this yet.
    static void TagIn(Character& fighter);
};

// Tells which state an actor is in. All answers are false for null and for an actor that is no fighter.
struct FSMChecker {
    static bool IsDamaged(const Actor* actor);
    static bool IsStun(const Actor* actor);

    // Nothing calls these yet.
    static bool IsIdle(const Actor* actor);
    static bool IsGuard(const Actor* actor);
    static bool IsHold(const Actor* actor);
    static bool IsDead(const Actor* actor);
    static bool IsGameWait(const Actor* actor);
    static bool IsRoll(const Actor* actor);
};
