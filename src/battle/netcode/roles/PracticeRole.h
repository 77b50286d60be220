#pragma once
// The strategies of a practice: a local duel that never ends, against an opponent whose behaviour the player chooses.
#include "battle/netcode/loop/NetCodeAction.h"
#include "battle/netcode/loop/NetCodeUpdate.h"
#include "battle/netcode/roles/LocalRole.h"
#include "battle/netcode/roles/PlayerRole.h"
#include "core/ids/netcode.h"

// Keeps both fighters from dropping below one hit point.
class NetCodeAction_Practice : public NetCodeAction_Base {
public:
    using NetCodeAction_Base::NetCodeAction_Base;

    void InitializeCharacter() override;
};

// Ends the round at a knock-out or at its last frame. The practice loop itself never asks.
class NetCodeCondition_Practice : public NetCodeCondition_Local {
public:
    using NetCodeCondition_Local::NetCodeCondition_Local;

    void CheckRoundEnd(bool checkPass) override;
};

// Simulates a frame in each fixed step, heals fighters who are left alone, and drives the tutorial. The frame counter
// wraps to 0 where a round would time out.
class NetCodeUpdate_Practice : public NetCodeUpdate_Base {
public:
    explicit NetCodeUpdate_Practice(NetCodeBase* code);

    void Update() override;

private:
    void UpdatePractice();
    void Recover(Character* fighter, float& lastDamageTime) const;
    void SetOpponentCooltimes(NetCodePracticeType behaviour) const;
    void UpdateUI() const;
    void UpdateTutorial();

    // The seconds of peace after which a fighter is healed.
    float recoveryTime;

    // The seconds since each fighter was last hurt.
    float lastDamageTimeLeft = 0;
    float lastDamageTimeRight = 0;

    NetCodePracticeType currentAI = NetCodePracticeType::None;
    bool tutorialStartFlag = false;
};

// Samples the player's controls, and makes up the opponent's input for the same frame.
class NetCodeInput_Practice : public NetCodeInput_Player {
public:
    using NetCodeInput_Player::NetCodeInput_Player;

    // Also starts both input lists over.
    void Reset() override;

    void EnqueueInputData() override;
    void ProcessInputKey() override;

private:
    AnimationState ChooseOpponentAction(Character& opponent) const;
};

using NetCodeTCP_Practice = NetCodeTCP_Local;
