#include "battle/netcode/roles/TeamPlayerRole.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "core/ids/battle.h"
#include "core/text/StringExts.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"

static bool IsOwnFighterUp(const NetCodeBase& service)
{
    const Character* fighter = service.m_myActiveCharacter;
    const CharacterData::Character* card = fighter ? fighter->CharacterData() : nullptr;
    return card && StringExts::CompareToIgnoreCase(card->OwnerAccountID, MyInfo::Account()->AccountID) == 0;
}

void NetCodeUpdate_TeamPlayer::Update()
{
    // On an uneven line this many frames may lie ready although the watcher keeps up.
    constexpr int32_t usualLead = 20;
    constexpr int32_t mostFrames = 16;
    if (IsOwnFighterUp(*netCode))
        return NetCodeUpdater_Player::Update();
    SimulateOrWait();
    const int32_t ready =
        std::min(netCode->MyInputs().LastFrame(), netCode->OtherInputs().LastFrame()) - netCode->m_currentFrame;
    for (int32_t frame = 1; frame < std::min(ready / usualLead + 1, mostFrames); ++frame)
        SimulateOrWait();
}

bool NetCodeCondition_TeamPlayer::UpdateAvailable() const
{
    return NetCodeCondition_Player::UpdateAvailable() &&
           (IsOwnFighterUp(*netCode) || netCode->HasRealInputs(netCode->m_currentFrame));
}

bool NetCodeAction_TeamPlayer::OnPredictNextFrame()
{
    return IsOwnFighterUp(*netCode) && NetCodeAction_Player::OnPredictNextFrame();
}

void NetCodeAction_TeamPlayer::SaveCurrentState()
{
    if (IsOwnFighterUp(*netCode))
        NetCodeAction_Player::SaveCurrentState();
}

void NetCodeInput_TeamPlayer::EnqueueInputData()
{
    if (IsOwnFighterUp(*netCode))
        SampleMyInput();
}

void NetCodeTCP_TeamPlayer::ReceiveLeftInputData(std::span<const InputData> keyInputDatas)
{
    if (IsOwnFighterUp(*netCode))
        return NetCodeTCP_Player::ReceiveLeftInputData(keyInputDatas);
    for (const InputData& input : keyInputDatas)
        StoreUnverified(netCode->MyInputs(), input);
}

void NetCodeTCP_TeamPlayer::ReceiveInputData(std::span<const InputData> keyInputDatas)
{
    if (IsOwnFighterUp(*netCode)) {
        VerifyAndCatchUp(keyInputDatas);
    } else {
        for (const InputData& input : keyInputDatas)
            StoreUnverified(netCode->OtherInputs(), input);
        netCode->AdvanceConfirmFrame();
    }
    EndDelayNotice();
    netCode->conditional->CheckRoundEnd(true);
}

void NetCodeTCP_TeamPlayer::SendRoundEnd(std::string_view accountID, int32_t loseTeamSide, bool isDraw,
                                         NetCodeBase::RoundEndReason reason, int32_t endFrame)
{
    if (netCode->m_sendRoundEnd)
        return;
    if (UIView_DuelInterface* hud = InGameManager::Instance()->DuelInterface())
        hud->ShowMessageLate(FormatTag("System.Corvane.TimeNotice.Etc.RoundResultSync.01.Name"), 5, ids::Priority::Low);
    SendRoundEndImpl(accountID, loseTeamSide, isDraw, reason, endFrame);
}
