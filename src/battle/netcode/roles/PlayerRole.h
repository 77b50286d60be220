#pragma once
// The strategies of a duel between two players. Each client simulates both fighters. Its own input takes effect after
// a fixed delay; the opponent's is guessed until it arrives, and a wrong guess is rolled back at once.
#include "battle/netcode/loop/NetCodeAction.h"
#include "battle/netcode/loop/NetCodeCondition.h"
#include "battle/netcode/loop/NetCodeInput.h"
#include "battle/netcode/loop/NetCodeTCP.h"
#include "battle/netcode/loop/NetCodeUpdate.h"

// Simulates one frame in each fixed step, or waits. A client that has fallen behind the opponent takes two now and
// then.
class NetCodeUpdater_Player : public NetCodeUpdate_Base {
public:
    using NetCodeUpdate_Base::NetCodeUpdate_Base;

    void Update() override;

protected:
    void SimulateOrWait();

private:
    // The fixed steps in a row that have left the opponent ahead.
    int32_t m_stepsBehind = 0;
};

// Lets a frame run when the opponent's input for it is there, and ends the round only on a frame that is certain.
class NetCodeCondition_Player : public NetCodeCondition {
public:
    using NetCodeCondition::NetCodeCondition;

    bool UpdateAvailable() const override;
    void CheckRoundEnd(bool checkPass) override;

private:
    // No input that is still to come can change what happened up to this frame.
    bool IsSettled(int32_t frame) const { return netCode->m_roundEndInfo || frame <= netCode->ConfirmFrame; }
};

// Guesses inputs and saves the frames that may have to be taken back.
class NetCodeAction_Player : public NetCodeAction_Base {
public:
    using NetCodeAction_Base::NetCodeAction_Base;

    bool OnPredictNextFrame() override;
    void SaveCurrentState() override;

    // Also takes away the message that the round waits for an input, or that its result is being confirmed.
    void CharacterRoundEnd() override;
};

// Samples the local controls, and delivers both sides' inputs.
class NetCodeInput_Player : public NetCodeInput {
public:
    using NetCodeInput::NetCodeInput;

    void EnqueueInputData() override { SampleMyInput(); }

    void ProcessInputKey() override;

private:
    void ForgetInputsAfterRound();
};

// Sends the local input and the round's end, and takes in the opponent's inputs.
class NetCodeTCP_Player : public NetCodeTCP {
public:
    using NetCodeTCP::NetCodeTCP;

    void SendInputData() override;

    // Nobody else plays the local side, so such an input is dropped.
    void ReceiveLeftInputData(std::span<const InputData> keyInputDatas) override;

    // A rollback and the frames that follow it run inside this call.
    void ReceiveInputData(std::span<const InputData> keyInputDatas) override;

    // Sends once in a round. While the connection is down nothing is sent, neither now nor later.
    void SendRoundEnd(std::string_view accountID, int32_t loseTeamSide, bool isDraw, NetCodeBase::RoundEndReason reason,
                      int32_t endFrame) override;

protected:
    // Stores the opponent's inputs. After a wrong guess it rolls back and simulates up to the present again.
    void VerifyAndCatchUp(std::span<const InputData> keyInputDatas);

    // Takes the notice of a slow connection away, because an input has arrived. Later notices stay.
    void EndDelayNotice();

    // These two are all that reaches the connection.
    virtual void SendInputKey(const InputData& input);
    virtual void SendRoundEndImpl(std::string_view accountID, int32_t loseTeamSide, bool isDraw,
                                  NetCodeBase::RoundEndReason reason, int32_t endFrame);
};
