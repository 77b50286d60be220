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

bool NetCodeBase::HasRealInputs(int32_t frame) const
{
    return std::ranges::all_of(m_syncCharacterInputBuffers,
                               [frame](const SyncSimulation::SideInputs& inputs) { return inputs.HasReal(frame); });
}

void NetCodeBase::AdvanceConfirmFrame()
{
    while (OtherInputs().HasReal(ConfirmFrame + 1))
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
