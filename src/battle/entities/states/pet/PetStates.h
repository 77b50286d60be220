#pragma once
#include "battle/entities/states/SharedState.h"

// Runs beside the current state, and lets the pet die with its owner.
class PetGlobal : public PetState<PetGlobal> {
public:
    void Update(Pet& pet) override;
    bool OnMessage(Pet& pet, const Telegram& msg) override;
    static bool CheckDead(Pet& pet);
};

// The pet stands beside its owner.
class PetIdle : public PetState<PetIdle> {
public:
    void Enter(Pet& pet) override;
    void Update(Pet& pet) override;
    void Exit(Pet& pet) override;
};

// The pet runs after its owner.
class PetMove : public PetState<PetMove> {
public:
    void Enter(Pet& pet) override;
    void Update(Pet& pet) override;
    void Exit(Pet& pet) override;
};

// The pet casts the skill that its owner's skill has ordered.
class PetSkill : public PetState<PetSkill> {
public:
    void Enter(Pet& pet) override;
    void Update(Pet& pet) override;
    void Exit(Pet& pet) override;
    bool OnMessage(Pet& pet, const Telegram& msg) override;

    // Passes the reserved skill to ProcessAttack. Nothing reserves one for a pet yet, so this always leads to PetIdle.
    static void EndAttack(Pet& pet);
    static bool ProcessAttack(Pet& pet, AnimationState state, bool isLinked);
};

// The pet plays its death.
class PetDead : public PetState<PetDead> {
public:
    void Enter(Pet& pet) override;
    void Update(Pet& pet) override;
};

// The pet waits for the round to start. Nothing leads here yet: AllActorLock skips pets.
class PetGameWait : public PetState<PetGameWait> {
public:
    void Enter(Pet& pet) override;
    void Exit(Pet& pet) override;
    bool OnMessage(Pet& pet, const Telegram& msg) override;
};

// The pet sits on the bench. It would cheer or mourn at each hit, but nobody tells pets of hits yet.
class PetGallery : public PetState<PetGallery> {
public:
    void Enter(Pet& pet) override;
    void Update(Pet& pet) override;
    void Exit(Pet& pet) override;
    bool OnMessage(Pet& pet, const Telegram& msg) override;
};

// The pet enters with its owner.
class PetTagIn : public PetState<PetTagIn> {
public:
    void Enter(Pet& pet) override;
    bool OnMessage(Pet& pet, const Telegram& msg) override;
};

// The pet leaves with its owner, and is then parked far away.
class PetTagOut : public PetState<PetTagOut> {
public:
    void Enter(Pet& pet) override;
    void Update(Pet& pet) override;
    void Exit(Pet& pet) override;
    bool OnMessage(Pet& pet, const Telegram& msg) override;
};

// The pet returns to its revived owner.
class PetRevival : public PetState<PetRevival> {
public:
    void Enter(Pet& pet) override;
    void Update(Pet& pet) override;
    void Exit(Pet& pet) override;
};
