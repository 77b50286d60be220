#include "battle/netcode/roles/ObserverRole.h"

#include "battle/netcode/replay/NetCodeModel.h"
#include "net/realtime/CNetworkManager.h"

bool NetCodeCondition_Observer::UpdateAvailable() const
{
    return netCode->m_enableSync && netCode->m_currentFrame <= netCode->maxSyncFrame &&
           netCode->HasRealInputs(netCode->m_currentFrame);
}

void NetCodeUpdate_Observer::Update()
{
    if (netCode->model->fastFowardFrame)
        AdvanceFrame(Guessing::Never);
}

void NetCodeUpdate_Observer::OnFastSimulation()
{
    NetCodeModel& played = *netCode->model;
    netCode->Reset();
    for (int32_t round = 0; round < played.maxRound; ++round) {
        played.isLastRoundSimulation = round + 1 == played.maxRound;
        const int32_t endFrame = played.GetCurrentRoundEndFrame(round);
        const int32_t frameCount = endFrame != 0 ? endFrame : played.GetMinRoundPlayedInputFrame(round);
        netCode->IsSync = SyncSimulation::SyncState::Success;
        netCode->SetEnableSync(true);
        for (int32_t frame = 0; frame < frameCount; ++frame)
            SimulateNextFrame();
        netCode->conditional->CheckRoundEnd(false);
    }
    CNetworkManager::Instance()->RequestEnterRoomObserverSimEnd(netCode->m_currentFrame);
}

void NetCodeInput_Observer::Reset()
{
    if (netCode->model->fastFowardFrame)
        NetCodeInput::Reset();
    else
        NetCodeInput_Replay::Reset();
}

void NetCodeTCP_Observer::ReceiveLeftInputData(std::span<const InputData> keyInputDatas)
{
    for (const InputData& input : keyInputDatas)
        StoreUnverified(netCode->MyInputs(), input);
}

void NetCodeTCP_Observer::ReceiveInputData(std::span<const InputData> keyInputDatas)
{
    for (const InputData& input : keyInputDatas)
        StoreUnverified(netCode->OtherInputs(), input);
    netCode->AdvanceConfirmFrame();
}
