#include "battle/netcode/roles/ReplayRole.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/netcode/replay/NetCodeModel.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/Scene_Multi_Duel.h"

void NetCodeCondition_Replay::CheckRoundEnd(bool)
{
    if (!netCode->RoundEnd && netCode->m_currentFrame >= netCode->model->GetCurrentRoundEndFrame(netCode->currentRound))
        SettleRoundEnd();
}

void NetCodeUpdater_Replay::Update()
{
    if (!InGameManager::Instance()->playStarted)
        return;
    SimulateNextFrame();
    netCode->conditional->CheckRoundEnd(false);
}

void NetCodeInput_Replay::Reset()
{
    NetCodeInput::Reset();
    const NetCodeModel::RoundInputs* recorded = netCode->model->InputsOf(netCode->currentRound);
    if (!recorded)
        return;
    netCode->MyInputs().AddRecorded(recorded->front());
    netCode->OtherInputs().AddRecorded(recorded->back());
}

// The recorded round may be longer than the rules allow today.
void NetCodeInput_Replay::ProcessInputKey()
{
    if (netCode->m_currentFrame >= 1)
        DeliverFrame();
    netCode->CurrentInputData.Init();
}

void NetCodeTCP_Replay::PrepareRoundEnd(Scene_Multi_Duel& scene)
{
    if (netCode->currentRound >= netCode->model->maxRound)
        scene.Controller()->model->Advance(DuelEvent::BattleDecided);
}
