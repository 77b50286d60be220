#pragma once
#include "battle/netcode/loop/NetCodeStrategies.h"

// The action strategy that does nothing, and lets every frame go ahead.
class NetCodeAction : public NetCodeStrategy<INetCodeAction> {
public:
    using NetCodeStrategy::NetCodeStrategy;

    void InitializeCharacter() override {}

    void SetEnableSyncState(bool) override {}

    void CharacterRoundEnd() override {}

    std::vector<Ref<Character>> GetCurrentRoundCharacterList() const override { return {}; }

    bool OnPredictNextFrame() override { return true; }

    void AddRoundEndInfo(std::string_view, std::string_view, NetCodeBase::RoundEndReason, int32_t) override {}

    void SaveCurrentState() override {}
};

// What all roles do to the fighters at the start and the end of a round.
class NetCodeAction_Base : public NetCodeAction {
public:
    using NetCodeAction::NetCodeAction;

    // Puts the active fighters on their marks, and into the list of those that a frame steps.
    void InitializeCharacter() override;

    // Switching on starts the simulated clock at 0.
    void SetEnableSyncState(bool state) override;

    // Counts the round, freezes the fighters and switches the sync off.
    void CharacterRoundEnd() override;

    // Returns the control team's fighter and then the other team's, as far as they exist.
    std::vector<Ref<Character>> GetCurrentRoundCharacterList() const override;

    // The first report of a round holds.
    void AddRoundEndInfo(std::string_view player1AccountId, std::string_view player2AccountID,
                         NetCodeBase::RoundEndReason reason, int32_t endFrame) override;

protected:
    bool IsExistDeadCharacter() const { return netCode->IsExistDeadCharacter(); }

    // The telegram's one argument is the RoundEndData.
    void SendToSceneRoundEndMessage() const;
};
