#include "battle/netcode/loop/NetCodeBase.h"

#include "battle/entities/fighter/Character.h"
#include "battle/netcode/loop/NetCodeStrategies.h"
#include "battle/netcode/replay/NetCodeModel.h"

#include <algorithm>

NetCodeBase::NetCodeBase() : model(std::make_shared<NetCodeModel>()) {}

NetCodeBase::~NetCodeBase()
{
    static SyncClock idle;
    if (SyncClock::current == this)
        SyncClock::current = &idle;
}

void NetCodeBase::Release()
{
    m_syncCharacterInputBuffers = {};
    m_roundEndInfo.reset();
    CurrentInputData.Reset();
    SceneMultiDuel = nullptr;
    m_myActiveCharacter = nullptr;
    m_otherActiveCharacter = nullptr;
    m_predictionManager.ClearPrediction();
}

void NetCodeBase::PrefillInputs()
{
    for (std::vector<InputData>& inputs : m_syncCharacterInputBuffers) {
        inputs.clear();
        for (int32_t frame = 1; frame <= delayBufferSize; ++frame)
            inputs.push_back({.syncFrame = frame});
    }
}

bool NetCodeBase::HasRealInputs(int32_t frame) const
{
    return std::ranges::all_of(m_syncCharacterInputBuffers, [frame](const std::vector<InputData>& inputs) {
        return frame >= 1 && frame <= std::ssize(inputs) && !inputs[frame - 1].isPrediction;
    });
}

void NetCodeBase::AdvanceConfirmFrame()
{
    const std::vector<InputData>& inputs = OtherInputs();
    while (ConfirmFrame < std::ssize(inputs) && !inputs[ConfirmFrame].isPrediction)
        ++ConfirmFrame;
}

bool NetCodeBase::IsPlayerRole() const
{
    using SyncSimulation::NetCodeType;
    return netCodeType == NetCodeType::Player || netCodeType == NetCodeType::TeamPlayer;
}

void NetCodeBase::SetEnableSync(bool value)
{
    if (action)
        action->SetEnableSyncState(value);
}

bool NetCodeBase::IsExistDeadCharacter() const
{
    const auto isDown = [](const Character* fighter) { return fighter && fighter->currentHp() <= 0; };
    return isDown(m_myActiveCharacter) || isDown(m_otherActiveCharacter);
}
