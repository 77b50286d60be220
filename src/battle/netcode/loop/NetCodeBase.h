#pragma once
#include "battle/entities/base/Part.h"
#include "battle/netcode/loop/Prediction.h"
#include "battle/netcode/loop/SideInputs.h"
#include "core/ids/netcode.h"
#include "core/time/SyncClock.h"
#include "engine/base/Event.h"

#include <memory>

namespace TAV::C2S::Protocol {
enum eROUND_END_REASON : int;
}

namespace SyncSimulation {
using NetCodeType = ids::SyncSimulation_NetCodeType;
using SyncState = ids::SyncSimulation_SyncState;

// How a round ended.
struct RoundEndData {
    std::string player1AccountId;
    std::string player2AccountID;
    TAV::C2S::Protocol::eROUND_END_REASON reason{};
    int32_t endFrame = 0;
};
} // namespace SyncSimulation

// The service that runs a duel's simulation, and that battle code asks for the frame and the state of the sync. This
// class is the idle service, which does nothing; NetCode is the service of every real role. The frame, the sync flag
// and the simulated time are inherited from SyncClock.
class NetCodeBase : public SyncClock {
public:
    using InputData = SyncSimulation::InputData;
    using RoundEndReason = TAV::C2S::Protocol::eROUND_END_REASON;

    NetCodeBase();
    virtual ~NetCodeBase();

    // Runs once, when the duel binds its role.
    virtual void Initialize(SyncSimulation::NetCodeType) {}

    virtual void Release();

    // Prepares a round.
    virtual void Reset() {}

    // These run on every fixed step, one after the other. Update may simulate a frame.
    virtual void Update() {}

    virtual void LateUpdate() {}

    // The role plays online, so it predicts and rolls back.
    bool IsPlayerRole() const;

    // The length of a frame, and of the round so far, in seconds.
    float FixedTime() const { return m_fixedTime; }

    float GetPastGameTIme() const { return m_fixedTime * m_currentFrame; }

    virtual void SetTargetFps(int32_t value) { m_targetFPS = value; }

    int32_t RollBackFrame() const { return m_predictionManager.rollBackFrame; }

    bool EnableSync() const { return m_enableSync; }

    // Goes through the role's actions, which also prepare the fighters.
    void SetEnableSync(bool value);

    // One of the active fighters has no hit points left.
    bool IsExistDeadCharacter() const;

    // The other side's real inputs reach past the current frame, so no rollback will come back to it.
    virtual bool IsConfirmFrame() const { return false; }

    // Makes the frame current, without restoring its state.
    virtual void SeekFrame(int32_t) {}

    // These take inputs of the local side and of the other side.
    virtual void ReceiveLeftInputData(std::span<const InputData>) {}

    virtual void ReceiveInputData(std::span<const InputData>) {}

    virtual void ReturnRingBuffer(eGameResult) {}

    virtual std::vector<Ref<Character>> GetCurrentRoundCharacterList() const { return {}; }

    virtual void AddRoundEndInfo(std::string_view /*player1AccountId*/, std::string_view /*player2AccountID*/,
                                 RoundEndReason, int32_t /*endFrame*/)
    {}

    // No role does anything in these eight. The end of a round is sent by the role's INetCodeTCP.
    virtual void SendRoundEnd(std::string_view /*accountID*/, int32_t /*loseTeamSide*/, bool /*isDraw*/, RoundEndReason,
                              int32_t /*endFrame*/)
    {}

    virtual void ReleaseCharacter(eGameResult) {}

    virtual void BattleStart() {}

    // Raised at the end of each simulated frame, also of those that run again after a rollback.
    static inline Event<> simulated;

    SyncSimulation::NetCodeType netCodeType{};
    int32_t currentRound = 0;

    // Frames are being simulated again after a rollback.
    bool IsSimulation = false;

    // The other side's input of the last simulated frame is still a guess.
    bool m_isPredictionState = false;

    SyncSimulation::Prediction m_predictionManager{*this};

    // The inputs of the local side and of the other side.
    std::array<SyncSimulation::SideInputs, 2> m_syncCharacterInputBuffers;

    SyncSimulation::SideInputs& MyInputs() { return m_syncCharacterInputBuffers[0]; }

    SyncSimulation::SideInputs& OtherInputs() { return m_syncCharacterInputBuffers[1]; }

    // Both sides have an input of this frame that is no guess.
    bool HasRealInputs(int32_t frame) const;

    // Moves ConfirmFrame over the real inputs that follow it.
    void AdvanceConfirmFrame();

    // Nothing calls these yet.
    int32_t TargetFps() const { return m_targetFPS; }

    int32_t CurrentFrame() const { return m_currentFrame; }

    virtual bool IsSimulationStartFrame() const { return false; }

    virtual void LatencyCheck(int64_t /*packetSendTime*/) {}

    virtual void SendSavedPacket() {}

    virtual void SendReplayInputData() {}

    virtual void ChangeLockStepInterval(int32_t /*interval*/) {}

    virtual void LockStepTransitionEnd(int32_t /*interval*/, int32_t /*delay*/) {}

    // The local input that is being put together in this frame.
    InputData CurrentInputData;

    // The last frame up to which all inputs of the other side are real, and how far the simulation may run past it.
    int32_t ConfirmFrame = 0;
    int32_t MaxPrediction = 0;

    int32_t delayBufferSize = 0; // frames
    int32_t maxSyncFrame = 0;    // the round's last frame

    // The player has been told that the fight waits, and no input has arrived since.
    bool delayInput = false;

    // The duel scene sets this for as long as it runs. It may be null.
    Scene_Multi_Duel* SceneMultiDuel = nullptr;

    Part<Character> m_myActiveCharacter;
    Part<Character> m_otherActiveCharacter;
    Vec3 m_myActiveCharacterPosition;
    Vec3 m_otherActiveCharacterPosition;
    bool IsMyPosLeft = false;

    // The left side's fighter is updated first.
    bool UpdateOrder = false;

    // The round's end has been detected, and has been sent.
    bool RoundEnd = false;
    bool m_sendRoundEnd = false;

    std::optional<SyncSimulation::RoundEndData> m_roundEndInfo;

    // The simulated time at which the last round ended, until the next round starts the clock over.
    std::optional<float> m_roundEndClock;

    // The round's last frame has been saved.
    bool lastFrameStateRecord = false;

    // Nothing uses this.
    bool IsReceivePacketDealyKick = false;

    // The match is over for the local player, without a result. No round's end is sent any more.
    bool kickInRoom = false;

    std::shared_ptr<NetCodeModel> model;

    // The role's strategies. The idle service has none.
    std::unique_ptr<IUpdatable> updater;
    std::unique_ptr<IInputable> input;
    std::unique_ptr<INetCodeTCP> socket;
    std::unique_ptr<INetCodeAction> action;
    std::unique_ptr<IConditional> conditional;

protected:
    int32_t m_targetFPS = 0;
};
