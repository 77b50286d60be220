#pragma once
#include "battle/entities/states/SharedState.h"

// The fighter takes no input and no hits until the round starts.
class PlayableCharacterGameWait : public FighterState<PlayableCharacterGameWait> {
public:
    void Enter(Character& fighter) override;
    void Exit(Character& fighter) override;
    bool OnMessage(Character& fighter, const Telegram& msg) override;
};

// The fighter sits on the bench, off the stage.
class PlayableCharacterGallery : public FighterState<PlayableCharacterGallery> {
public:
    void Enter(Character& fighter) override;
    void Exit(Character& fighter) override;
};

// The fighter leaves the fight, and is then parked far away. Nothing leads here yet, nor to TagIn and Revival.
class PlayableCharacterTagOut : public FighterState<PlayableCharacterTagOut> {
public:
    void Enter(Character& fighter) override;
    void Update(Character& fighter) override;
    bool OnMessage(Character& fighter, const Telegram& msg) override;

private:
    static void EndTagOut(Character& fighter);
};

// How an entrance ends: with its animation, or early by input.
class CommonCharacterTagIn : public StateBase<Character> {
public:
    void Update(Character& fighter) override;
    bool OnMessage(Character& fighter, const Telegram& msg) override;

private:
    static void CheckPreInput(Character& fighter);
};

// The fighter enters the fight, invincible.
class PlayableCharacterTagIn : public SharedState<PlayableCharacterTagIn, CommonCharacterTagIn> {
public:
    void Enter(Character& fighter) override;
    void Exit(Character& fighter) override;
};

// The fighter waits out of sight for the message that brings it back.
class PlayableCharacterRevival : public FighterState<PlayableCharacterRevival> {
public:
    void Enter(Character& fighter) override;
    void Exit(Character& fighter) override;
    bool OnMessage(Character& fighter, const Telegram& msg) override;
};
