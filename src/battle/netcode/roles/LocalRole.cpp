#include "battle/netcode/roles/LocalRole.h"

#include "battle/combat/managers/InGameManager.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/account/OtherUser.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/Scene_Multi_Duel.h"
#include "net/realtime/records.pb.h"

void NetCodeCondition_Local::SettleRoundEnd()
{
    MarkRoundEnd();
    netCode->action->CharacterRoundEnd();
    SendOutcome();
    InGameManager::Instance()->playStarted = false;
    netCode->IsSync = SyncSimulation::SyncState::Fail;
}

void NetCodeTCP_Local::SendRoundEnd(std::string_view, int32_t, bool, NetCodeBase::RoundEndReason, int32_t)
{
    if (netCode->m_sendRoundEnd)
        return;
    netCode->m_sendRoundEnd = true;

    const auto accountOf = [](const OtherInfo::UserPtr& user) { return user ? user->AccountID : std::string(); };
    const std::string left = accountOf(OtherInfo::Instance()->leftSideUser);
    const std::string right = accountOf(OtherInfo::Instance()->GetOtherUser());
    netCode->AddRoundEndInfo(left, right, TAV::C2S::Protocol::HP_ZERO, netCode->m_currentFrame);
    if (Scene_Multi_Duel* scene = netCode->SceneMultiDuel) {
        PrepareRoundEnd(*scene);
        scene->Controller()->RoundEnd(left, right, TAV::C2S::Protocol::HP_ZERO);
    }
}
