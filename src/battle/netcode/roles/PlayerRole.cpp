#include "battle/netcode/roles/PlayerRole.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/StateSteps.h"
#include "battle/netcode/commands/NetCommandInputSync.h"
#include "battle/netcode/snapshots/GameStateSync.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "core/ids/battle.h"
#include "engine/base/Log.h"
#include "net/realtime/CNetworkManager.h"

// The current frame belongs to the round, and isn't too far ahead of the opponent's real inputs.
static bool IsFrameInReach(const NetCodeBase& service)
{
    const int32_t frame = service.m_currentFrame;
    return service.m_enableSync && frame <= service.maxSyncFrame &&
           frame - service.ConfirmFrame <= service.MaxPrediction;
}

void NetCodeUpdater_Player::SimulateOrWait()
{
    if (!netCode->m_enableSync || netCode->IsSimulation)
        return;
    netCode->IsSync = SyncSimulation::SyncState::Fail;
    AdvanceFrame(Guessing::Allowed);
}

// A client that begins the round late, or is held up, would stay behind to the round's end. The opponent would have to
// guess all that it does, and see it corrected. So whoever is behind takes a second frame every few steps.
//
// Inputs for later frames than the own inputs show that the opponent is ahead. Where a drawn frame holds several steps,
// only the last of them tells. The second frame never leads past the opponent, or the two would hurry each other.
void NetCodeUpdater_Player::Update()
{
    constexpr int32_t stepsUntilSure = 21; // the longest drawn frame holds 20
    SimulateOrWait();
    const bool isBehind = netCode->ConfirmFrame > netCode->MyInputs().LastFrame();
    m_stepsBehind = isBehind ? m_stepsBehind + 1 : 0;
    if (m_stepsBehind < stepsUntilSure)
        return;
    m_stepsBehind = 0;
    AdvanceFrame(Guessing::Never);
}

bool NetCodeCondition_Player::UpdateAvailable() const
{
    // Waiting at a knock-out until it is certain makes both clients report the same frame.
    const int32_t frame = netCode->m_currentFrame;
    if (IsExistDeadCharacter() && !IsSettled(frame - 1))
        return false;
    return IsFrameInReach(*netCode) && frame <= netCode->OtherInputs().LastFrame();
}

void NetCodeCondition_Player::CheckRoundEnd(bool)
{
    if (IsRoundEndDue() && IsSettled(netCode->m_currentFrame))
        ReportRoundEnd();
}

bool NetCodeAction_Player::OnPredictNextFrame()
{
    if (!IsFrameInReach(*netCode) || netCode->m_sendRoundEnd || IsExistDeadCharacter())
        return false;
    netCode->OtherInputs().Set(netCode->m_predictionManager.CreatePredictionInput(netCode->m_currentFrame));
    return true;
}

void NetCodeAction_Player::SaveCurrentState()
{
    if (netCode->lastFrameStateRecord)
        return;
    SyncSimulation::GameStateSync::Instance()->Record(netCode->m_currentFrame);
    netCode->lastFrameStateRecord = netCode->m_currentFrame == netCode->maxSyncFrame;
}

void NetCodeAction_Player::CharacterRoundEnd()
{
    if (UIView_DuelInterface* hud = InGameManager::Instance()->DuelInterface())
        hud->HideMessage(ids::Priority::Low);
    NetCodeAction_Base::CharacterRoundEnd();
    SyncSimulation::GameStateSync::Instance()->StopRecord();
}

// After a knock-out each client gets a few frames further, but not equally many. What is pressed then, or was pressed
// before and waits for the last blow to end, could begin on one client only. The end frame itself stays as it is,
// because both clients and the replay must agree on it.
void NetCodeInput_Player::ForgetInputsAfterRound()
{
    for (Character* fighter : {netCode->m_myActiveCharacter.Get(), netCode->m_otherActiveCharacter.Get()})
        if (fighter)
            StateSteps::ForgetInputs(*fighter);
}

void NetCodeInput_Player::ProcessInputKey()
{
    if (netCode->m_currentFrame <= netCode->maxSyncFrame) {
        if (netCode->RoundEnd)
            ForgetInputsAfterRound();
        else
            DeliverFrame();
        const SyncSimulation::InputData other = netCode->OtherInputs().At(netCode->m_currentFrame);
        netCode->m_predictionManager.SetLastProcessInput(other);
        netCode->m_isPredictionState = other.isPrediction;
    }
    netCode->CurrentInputData.Init();
}

void NetCodeTCP_Player::SendInputData()
{
    const Character* mine = netCode->m_myActiveCharacter;
    const bool isSampled = !netCode->IsSimulation && netCode->CurrentInputData.syncFrame >= 1;
    if (isSampled && mine && mine->currentHp() > 0)
        SendInputKey(netCode->CurrentInputData);
}

void NetCodeTCP_Player::SendInputKey(const InputData& input)
{
    NetCommandInputSync* command = NetCommandInputSync::instance();
    command->Set(netCode->IsMyPosLeft, input, netCode->m_realtimeSinceStartup, netCode->ConfirmFrame);
    CNetworkManager::Instance()->SendInputKey(*command, false);
}

void NetCodeTCP_Player::ReceiveLeftInputData(std::span<const InputData>)
{
    Log::Warning("An input was dropped: it claims to be the local player's");
}

void NetCodeTCP_Player::VerifyAndCatchUp(std::span<const InputData> keyInputDatas)
{
    const int32_t presentFrame = netCode->m_currentFrame;
    const auto result = netCode->m_predictionManager.VerifyPredictionInput(keyInputDatas);
    if (result == SyncSimulation::PredictionCompareResult::RollBack)
        netCode->updater->SimulationSync(presentFrame);
    if (netCode->ConfirmFrame >= netCode->m_currentFrame)
        netCode->m_isPredictionState = false;
}

void NetCodeTCP_Player::EndDelayNotice()
{
    if (!std::exchange(netCode->delayInput, false))
        return;
    if (UIView_DuelInterface* hud = InGameManager::Instance()->DuelInterface())
        hud->HideMessage(ids::Priority::Low);
}

void NetCodeTCP_Player::ReceiveInputData(std::span<const InputData> keyInputDatas)
{
    VerifyAndCatchUp(keyInputDatas);
    EndDelayNotice();
    netCode->conditional->CheckRoundEnd(true);
}

void NetCodeTCP_Player::SendRoundEnd(std::string_view accountID, int32_t loseTeamSide, bool isDraw,
                                     NetCodeBase::RoundEndReason reason, int32_t endFrame)
{
    if (!netCode->m_sendRoundEnd && !netCode->kickInRoom)
        SendRoundEndImpl(accountID, loseTeamSide, isDraw, reason, endFrame);
}

void NetCodeTCP_Player::SendRoundEndImpl(std::string_view accountID, int32_t loseTeamSide, bool isDraw,
                                         NetCodeBase::RoundEndReason reason, int32_t endFrame)
{
    if (!CNetworkManager::Instance()->IsConnectingGameServer())
        return;
    netCode->m_sendRoundEnd = true;
    CNetworkManager::Instance()->SendRoundEnd(accountID, loseTeamSide, isDraw, reason, endFrame);
}
