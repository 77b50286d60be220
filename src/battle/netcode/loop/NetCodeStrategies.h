#pragma once
// The five strategies that make up a role of the netcode. NetCodeInitializer says which role has which.
#include "battle/netcode/loop/NetCodeBase.h"
#include "core/ids/netcode.h"

namespace SyncSimulation {
using JitterState = ids::SyncSimulation_JitterState;
}

// Steps the duel.
class IUpdatable {
public:
    virtual ~IUpdatable() = default;

    // Runs on every fixed step.
    virtual void Update() = 0;

    // Simulates the frames from the rollback frame up to `frame` again. Runs inside the handling of the message that
    // has brought the late input.
    virtual void SimulationSync(int32_t frame) = 0;

    // Plays all that has happened so far in one go, for an observer who comes late.
    virtual void OnFastSimulation() = 0;
};

// Fills the input lists, and hands the fighters their input of each frame.
class IInputable {
public:
    virtual ~IInputable() = default;

    // Runs whenever the frames are counted from the start again: in each round, and in the middle of a long practice.
    virtual void Reset() = 0;

    // Runs first in each simulated frame: takes the local player's input, unless the frame runs again.
    virtual void EnqueueInputData() = 0;

    // Runs after the animators have been stepped: the fighters get their input of the current frame.
    virtual void ProcessInputKey() = 0;
};

// Decides whether a frame may be simulated, and whether the round is over.
class IConditional {
public:
    virtual ~IConditional() = default;

    // No role looks at `checkPass`, which is true for the test that follows a received input.
    virtual void CheckRoundEnd(bool checkPass) = 0;

    // Tells whether the current frame has all its inputs. Runs before the frame, whose number has been set already.
    virtual bool UpdateAvailable() const = 0;
};

// Exchanges inputs and results with the game server.
class INetCodeTCP {
public:
    using InputData = SyncSimulation::InputData;

    virtual ~INetCodeTCP() = default;

    // Runs in each simulated frame after EnqueueInputData. A frame that runs again sends nothing.
    virtual void SendInputData() = 0;

    // These take what has arrived for the local side and for the other one. They may simulate frames again.
    virtual void ReceiveLeftInputData(std::span<const InputData> keyInputDatas) = 0;
    virtual void ReceiveInputData(std::span<const InputData> keyInputDatas) = 0;

    // `accountID` is the loser's, or empty. `loseTeamSide` is 0 for left, 1 for right and 2 for nobody.
    virtual void SendRoundEnd(std::string_view accountID, int32_t loseTeamSide, bool isDraw,
                              NetCodeBase::RoundEndReason reason, int32_t endFrame) = 0;

    virtual void SendJitterState(SyncSimulation::JitterState state) = 0;
    virtual void SendRoundResult() = 0;
};

// Acts on the fighters when a round begins and ends, and saves and predicts its frames.
class INetCodeAction {
public:
    virtual ~INetCodeAction() = default;

    virtual void InitializeCharacter() = 0;
    virtual void SetEnableSyncState(bool state) = 0;
    virtual void CharacterRoundEnd() = 0;
    virtual std::vector<Ref<Character>> GetCurrentRoundCharacterList() const = 0;

    // Guesses the other side's input of the current frame. Returns false when the frame has to wait.
    virtual bool OnPredictNextFrame() = 0;

    virtual void AddRoundEndInfo(std::string_view player1AccountId, std::string_view player2AccountID,
                                 NetCodeBase::RoundEndReason reason, int32_t endFrame) = 0;

    // Runs last in each simulated frame. Only the roles that can roll back save anything.
    virtual void SaveCurrentState() = 0;
};

// Gives a strategy its service. The service owns its strategies, so it outlives them.
template <class Interface>
class NetCodeStrategy : public Interface {
public:
    explicit NetCodeStrategy(NetCodeBase* code) : netCode(code) {}

protected:
    NetCodeBase* const netCode;
};
