#pragma once
#include "battle/entities/states/SharedState.h"

// How a running skill takes hits and further input.
class CommonCharacterSkill : public StateBase<Character> {
public:
    bool OnMessage(Character& fighter, const Telegram& msg) override;

protected:
    // Is PlayableCharacterSkill::ProcessAttack.
    using ProcessAttackCallback = bool (*)(Character& fighter, AnimationState state, bool isLinked);

    // Reserves the button's skill, or chains it at once.
    static void ProcessPreInputAttack(Character& fighter, Skill* lastSkill, const UIActionButton& button,
                                      ProcessAttackCallback attack);

    // Cancels the skill into a move, an attack, a roll or the guard where it allows that. `button` may be null.
    static void CheckCancelFrame(Character& fighter, const UIActionButton* button, ProcessAttackCallback attack);
};

// The fighter attacks. The state decides which skill starts when; the battle component casts it.
class PlayableCharacterSkill : public SharedState<PlayableCharacterSkill, CommonCharacterSkill> {
public:
    void Enter(Character& fighter) override;
    void Update(Character& fighter) override;
    void Exit(Character& fighter) override;

    // Returns true when an attack has started, the running one goes on, or this one has to wait.
    static bool ProcessAttack(Character& fighter, AnimationState state, bool isLinked);

    // Goes on with the reserved or pressed skill, or else leaves the state. `button` may be null.
    static void EndAttack(Character& fighter, const UIActionButton* button);
};
