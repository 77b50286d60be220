#pragma once
#include "battle/netcode/loop/NetCodeBase.h"

// The service of a duel in any role. It keeps the frame counters and the input lists, and leaves the rest to the
// strategies of its role.
class NetCode : public NetCodeBase {
public:
    NetCode();

    void Initialize(SyncSimulation::NetCodeType type) override;
    void Release() override;
    void Reset() override;
    void Update() override;
    void SetTargetFps(int32_t value) override;

    bool IsConfirmFrame() const override { return m_currentFrame < ConfirmFrame; }

    void SeekFrame(int32_t frame) override { m_currentFrame = frame; }

    void ReceiveLeftInputData(std::span<const InputData> keyInputDatas) override;
    void ReceiveInputData(std::span<const InputData> keyInputDatas) override;
    void ReturnRingBuffer(eGameResult) override;
    std::vector<Ref<Character>> GetCurrentRoundCharacterList() const override;
    void AddRoundEndInfo(std::string_view player1AccountId, std::string_view player2AccountID, RoundEndReason reason,
                         int32_t endFrame) override;

    // The simulated frames of one second.
    int32_t DefaultFPS = 60;

private:
    void MeasureRound();
};
