#include "battle/netcode/loop/NetCode.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "battle/netcode/loop/NetCodeStrategies.h"
#include "battle/netcode/loop/SimulationFrameAssistant.h"
#include "battle/netcode/replay/NetCodeModel.h"
#include "battle/netcode/roles/NetCodeInitializer.h"
#include "battle/netcode/snapshots/GameStateObjectPool.h"
#include "battle/netcode/snapshots/GameStateSync.h"
#include "battle/netcode/snapshots/SimulationCallBackManager.h"
#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"
#include "core/time/Time.h"
#include "data/model/match/IGameRuleData.h"
#include "data/tables/system/ConfigTable.h"

#include <algorithm>

NetCode::NetCode()
{
    m_fixedTime = 1.0f / DefaultFPS;
}

void NetCode::Initialize(SyncSimulation::NetCodeType type)
{
    netCodeType = type;
    if (IsPlayerRole())
        NetCodeDebugger_BalanceQALog::AllResetBalanceQaSlog();
    NetCodeInitializer::Initialize(type, this);

    const int32_t frameRate = TableData::ConfigTable::GetInt(TableData::ConfigType::RollbackIngameRenderFrame, 60);
    DefaultFPS = frameRate > 0 ? frameRate : 60;
    SetTargetFps(DefaultFPS);
    MaxPrediction = std::max(TableData::ConfigTable::GetInt(TableData::ConfigType::RollbackMaxPrediction, 12), 1);
    if (IsPlayerRole())
        SyncSimulation::GameStateObjectPool::Allocate(MaxPrediction);

    CurrentInputData = {.animationState = AnimationState::Idle};
    MeasureRound();
    SyncSimulation::SimulationFrameAssistant::EnterIngame();
}

void NetCode::Release()
{
    NetCodeBase::Release();
    SyncSimulation::GameStateObjectPool::Release();
    model->Release();
    if (SyncSimulation::GameStateSync::IsInstantiated())
        SyncSimulation::GameStateSync::Instance()->Release();
    SyncSimulation::SimulationFrameAssistant::OutIngame();
    Time::SetFixedDeltaTime(1.0f / 60);
}

void NetCode::Reset()
{
    m_predictionManager.ClearPrediction();
    InGameManager::Instance()->SimulationCallback()->ClearCallBack();
    m_roundEndInfo.reset();
    m_sendRoundEnd = false;
    IsReceivePacketDealyKick = false;
    RoundEnd = false;
    ConfirmFrame = 0;
    lastFrameStateRecord = false;
    m_currentFrame = 0;
    m_isPredictionState = false;
    MeasureRound();

    CurrentInputData.Init();
    delayBufferSize = std::max(TableData::ConfigTable::GetInt(TableData::ConfigType::RollbackMaxDelayBuffer, 10), 0);
    for (SyncSimulation::SideInputs& inputs : m_syncCharacterInputBuffers)
        inputs.Start(delayBufferSize, maxSyncFrame);

    ShownEffects::Clear();
    ProjectileManager::Instance()->Clear();
    IsSimulation = false;
    action->InitializeCharacter();
    kickInRoom = false;
    delayInput = false;
    input->Reset();
}

void NetCode::MeasureRound()
{
    maxSyncFrame = std::max(InGameManager::Instance()->RuleData()->PlayTime(), 0) * DefaultFPS;
}

void NetCode::Update()
{
    updater->Update();
    SyncSimulation::SimulationFrameAssistant::SimulationUpdate();
}

void NetCode::SetTargetFps(int32_t value)
{
    if (value <= 0)
        return;
    m_targetFPS = value;
    m_fixedTime = 1.0f / value;

    // Each fixed step simulates one frame.
    Time::SetFixedDeltaTime(m_fixedTime);
}

void NetCode::ReceiveLeftInputData(std::span<const InputData> keyInputDatas)
{
    socket->ReceiveLeftInputData(keyInputDatas);
}

void NetCode::ReceiveInputData(std::span<const InputData> keyInputDatas)
{
    socket->ReceiveInputData(keyInputDatas);
}

void NetCode::ReturnRingBuffer(eGameResult)
{
    for (Character* fighter : {m_myActiveCharacter.Get(), m_otherActiveCharacter.Get()})
        if (fighter)
            fighter->ReturnRingBuffer();
}

std::vector<Ref<Character>> NetCode::GetCurrentRoundCharacterList() const
{
    return action->GetCurrentRoundCharacterList();
}

void NetCode::AddRoundEndInfo(std::string_view player1AccountId, std::string_view player2AccountID,
                              RoundEndReason reason, int32_t endFrame)
{
    action->AddRoundEndInfo(player1AccountId, player2AccountID, reason, endFrame);
}
