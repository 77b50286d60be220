#pragma once
#include "battle/entities/states/SharedState.h"

// What the roll and the back step share.
class CommonCharacterRoll : public StateBase<Character> {
public:
    // Follows the invincible window of the roll's animation. A back step has none.
    static void CheckInvincible(Character& fighter);
};

// The fighter dashes, and can't be hit for a part of the way.
class PlayableCharacterRoll : public SharedState<PlayableCharacterRoll, CommonCharacterRoll> {
public:
    void Enter(Character& fighter) override;
    void Update(Character& fighter) override;
    void Exit(Character& fighter) override;
    bool OnMessage(Character& fighter, const Telegram& msg) override;
};

// The fighter hops back. This is the roll pressed against the facing.
class PlayableCharacterBackStep : public SharedState<PlayableCharacterBackStep, CommonCharacterRoll> {
public:
    void Enter(Character& fighter) override;
    void Update(Character& fighter) override;
    void Exit(Character& fighter) override;
    bool OnMessage(Character& fighter, const Telegram& msg) override;
};

// The fighter steps aside, up or down the stage.
class PlayableCharacterDodge : public FighterState<PlayableCharacterDodge> {
public:
    void Enter(Character& fighter) override;
    void Update(Character& fighter) override;
    void Exit(Character& fighter) override;
    bool OnMessage(Character& fighter, const Telegram& msg) override;
};

using CommonCharacterDodge = PlayableCharacterDodge;
