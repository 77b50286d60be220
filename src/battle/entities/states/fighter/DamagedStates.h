#pragma once
#include "battle/entities/states/SharedState.h"
#include "engine/math/Math.h"

// The cycle of flinching, flying, lying and getting up, and the ways of escaping from it.
class CommonCharacterDamaged : public StateBase<Character> {
public:
    bool OnMessage(Character& fighter, const Telegram& msg) override;

    // Leaves the state once the fighter stands again. True means that the update is over.
    virtual bool CheckIdle(Character& fighter);

protected:
    enum class Escape { Roll, Dodge };

    // An emergency escape out of a flinch needs rage points and has its own cool time.
    enum class Urgency { Plain, Emergency };

    // Lets a beaten fighter land and lie still first. True means that it has died.
    static bool CheckDead(Character& fighter);

    static void CheckAnimation(Character& fighter);
    static void CheckDownRecoverTimer(Character& fighter);
    static void CheckLanding(Character& fighter);
    static void CheckRollDodge(Character& fighter, Escape escape);
    static void CheckEmergencyRoll(Character& fighter, Escape escape);
    static void RollDodge(Character& fighter, Urgency urgency, Escape escape);
    static void PrevRollDodge(Character& fighter, Urgency urgency);
    static void ActionRollAtTouchGround(Character& fighter);

private:
    static void OnHitAgain(Character& fighter, AnimationState reaction);
    static void OnGrounded(Character& fighter, Vec3 velocity);
    static void OnAnimationStarted(Character& fighter, AnimationState state);
    static void OnAnimationEnded(Character& fighter, AnimationState state);
};

// The fighter reacts to a hit.
class PlayableCharacterDamaged : public SharedState<PlayableCharacterDamaged, CommonCharacterDamaged> {
public:
    void Enter(Character& fighter) override;
    void Update(Character& fighter) override;
    void Exit(Character& fighter) override;

    // Nothing calls this yet.
    void CastingCounterAttack(Character&) {}
};

// The fighter is stunned or grabbed, and can only use the skills that break free.
class PlayableCharacterStun : public FighterState<PlayableCharacterStun> {
public:
    void Enter(Character& fighter) override;
    void Update(Character& fighter) override;
    void Exit(Character& fighter) override;
    bool OnMessage(Character& fighter, const Telegram& msg) override;
};

// The fighter plays its death to the end, which is then reported once.
class PlayableCharacterDead : public FighterState<PlayableCharacterDead> {
public:
    void Enter(Character& fighter) override;
    void Update(Character& fighter) override;
    bool OnMessage(Character& fighter, const Telegram& msg) override;
    static void OnDead(Actor& actor);
};
