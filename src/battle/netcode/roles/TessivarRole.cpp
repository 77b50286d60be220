#include "battle/netcode/roles/TessivarRole.h"

bool NetCodeCondition_Tessivar::UpdateAvailable() const
{
    const int32_t frame = netCode->m_currentFrame;
    return netCode->m_enableSync && frame <= netCode->maxSyncFrame && frame <= netCode->OtherInputs().LastFrame();
}

void NetCodeCondition_Tessivar::CheckRoundEnd(bool)
{
    if (IsRoundEndDue())
        ReportRoundEnd();
}

void NetCodeUpdate_Tessivar::Update()
{
    if (!netCode->m_enableSync)
        return;
    if (fastSimulation)
        OnFastSimulation();
    else
        OnSimulation();
}

void NetCodeUpdate_Tessivar::OnFastSimulation()
{
    for (int32_t frame = 0; frame < netCode->maxSyncFrame; ++frame) {
        OnSimulation();
        if (netCode->RoundEnd)
            return;
    }
}

void NetCodeUpdate_Tessivar::OnSimulation()
{
    netCode->IsSync = SyncSimulation::SyncState::Success;
    AdvanceFrame(Guessing::Never);
}

void NetCodeInput_Tessivar::EnqueueInputData()
{
    if (SampleMyInput())
        netCode->OtherInputs().Set({.syncFrame = netCode->CurrentInputData.syncFrame});
}
