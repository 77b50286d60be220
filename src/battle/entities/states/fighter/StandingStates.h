#pragma once
#include "battle/entities/states/SharedState.h"

// Runs beside the current state and sees each message first: death, stun, tag-out and the lock between rounds.
class PlayableCharacterGlobal : public FighterState<PlayableCharacterGlobal> {
public:
    void Update(Character& fighter) override;
    bool OnMessage(Character& fighter, const Telegram& msg) override;
};

// The fighter stands and waits for input.
class PlayableCharacterIdle : public FighterState<PlayableCharacterIdle> {
public:
    void Enter(Character& fighter) override;
    void Update(Character& fighter) override;
    void Exit(Character& fighter) override;
    bool OnMessage(Character& fighter, const Telegram& msg) override;
};

// The fighter walks or runs while the stick is held.
class PlayableCharacterMove : public FighterState<PlayableCharacterMove> {
public:
    void Enter(Character& fighter) override;
    void Update(Character& fighter) override;
    void Exit(Character& fighter) override;
    bool OnMessage(Character& fighter, const Telegram& msg) override;
};

// The fighter blocks while the button is held.
class PlayableCharacterGuard : public FighterState<PlayableCharacterGuard> {
public:
    void Enter(Character& fighter) override;
    void Update(Character& fighter) override;
    void Exit(Character& fighter) override;
    bool OnMessage(Character& fighter, const Telegram& msg) override;
};

// The fighter ignores everything until the global state or somebody else ends the hold. Nothing leads here yet.
class PlayableCharacterHold : public FighterState<PlayableCharacterHold> {
public:
    bool OnMessage(Character&, const Telegram&) override { return true; }
};
