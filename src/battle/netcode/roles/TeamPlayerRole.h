#pragma once
// The strategies of a team match. While the player's own fighter is up they work as in a duel of two. While a
// teammate's is up the client only watches: it samples, guesses and saves nothing, and simulates a frame when the real
// inputs of both sides have arrived. It still reports the round's end.
#include "battle/netcode/roles/PlayerRole.h"

// A watcher who has fallen behind takes more frames in a step, the more of them lie ready.
class NetCodeUpdate_TeamPlayer : public NetCodeUpdater_Player {
public:
    using NetCodeUpdater_Player::NetCodeUpdater_Player;

    void Update() override;
};

// Makes a watching client wait for both sides.
class NetCodeCondition_TeamPlayer : public NetCodeCondition_Player {
public:
    using NetCodeCondition_Player::NetCodeCondition_Player;

    bool UpdateAvailable() const override;
};

// Guesses and saves only for the player's own fighter.
class NetCodeAction_TeamPlayer : public NetCodeAction_Player {
public:
    using NetCodeAction_Player::NetCodeAction_Player;

    bool OnPredictNextFrame() override;
    void SaveCurrentState() override;
};

// Samples only for the player's own fighter.
class NetCodeInput_TeamPlayer : public NetCodeInput_Player {
public:
    using NetCodeInput_Player::NetCodeInput_Player;

    void EnqueueInputData() override;
};

// Also takes in the inputs of a teammate.
class NetCodeTCP_TeamPlayer : public NetCodeTCP_Player {
public:
    using NetCodeTCP_Player::NetCodeTCP_Player;

    void ReceiveLeftInputData(std::span<const InputData> keyInputDatas) override;
    void ReceiveInputData(std::span<const InputData> keyInputDatas) override;

    // Shows that the results are being compared, and sends once in a round.
    void SendRoundEnd(std::string_view accountID, int32_t loseTeamSide, bool isDraw, NetCodeBase::RoundEndReason reason,
                      int32_t endFrame) override;
};
