#include "battle/netcode/loop/NetCodeUpdate.h"

#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/managers/CharacterManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/stats/ComboManager.h"
#include "battle/combat/timers/TimerManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "core/time/Time.h"
#include "modes/duel/Scene_Multi_Duel.h"

// Raises a flag, and lowers it also when a step throws.
struct RaisedFlag {
    explicit RaisedFlag(bool& flag) : flag(flag) { flag = true; }

    ~RaisedFlag() { flag = false; }

    RaisedFlag(const RaisedFlag&) = delete;

    bool& flag;
};

void NetCodeUpdate_Base::SimulationSync(int32_t frame)
{
    netCode->lastFrameStateRecord = false;
    netCode->IsSync = SyncSimulation::SyncState::Success;
    {
        const RaisedFlag simulation(netCode->IsSimulation);
        while (netCode->m_currentFrame < frame)
            if (!AdvanceFrame(Guessing::Allowed) || netCode->m_sendRoundEnd)
                break;
    }
    ShownEffects::RemoveWrongOnes();

    // The restored frame brought back points and combos of which the HUD wasn't told.
    for (Character* fighter : CharacterManager::Instance()->characterLocalUpdateList()) {
        if (CharacterBattleController* battle = fighter->BattleController())
            battle->CorrectShownPoints();
        if (ComboManager* combo = fighter->Team ? fighter->Team->ComboMgr() : nullptr)
            combo->CorrectShownCount();
    }
}

bool NetCodeUpdate_Base::HasTwoFighters()
{
    return CharacterManager::Instance()->characterLocalUpdateList().size() >= 2;
}

void NetCodeUpdate_Base::SimulateNextFrame()
{
    netCode->IsSync = SyncSimulation::SyncState::Success;
    ++netCode->m_currentFrame;
    SimulationUpdate();
}

bool NetCodeUpdate_Base::AdvanceFrame(Guessing guessing)
{
    ++netCode->m_currentFrame;
    const bool hasInput = netCode->conditional->UpdateAvailable() ||
                          (guessing == Guessing::Allowed && netCode->action->OnPredictNextFrame());
    if (!hasInput) {
        --netCode->m_currentFrame;
        return false;
    }
    netCode->IsSync = SyncSimulation::SyncState::Success;
    SimulationUpdate();
    netCode->conditional->CheckRoundEnd(false);
    return true;
}

void NetCodeUpdate_Base::SimulationUpdate()
{
    if (!HasTwoFighters())
        return;
    const RaisedFlag inFrame(netCode->m_isInFrame);
    if (!netCode->IsSimulation)
        netCode->CountFrame();
    GameLogicUpdate();
    CharacterManager::Instance()->LocalLateUpdate();
    if (netCode->SceneMultiDuel)
        netCode->SceneMultiDuel->LocalLateUpdate();
    netCode->action->SaveCurrentState();
    NetCodeBase::simulated.Raise();
}

void NetCodeUpdate_Base::GameLogicUpdate()
{
    netCode->input->EnqueueInputData();
    netCode->socket->SendInputData();
    CharacterManager::Instance()->LocalUpdate();
    netCode->input->ProcessInputKey();
    GameUpdate();
    netCode->m_realtimeSinceStartup += Time::unscaledDeltaTime();
}

void NetCodeUpdate_Base::GameUpdate()
{
    ProjectileManager::Instance()->LocalUpdate();
    CharacterManager::Instance()->SyncLocalUpdate();
    InGameManager::Instance()->LocalUpdate();
    TimerManager::Instance()->LocalUpdate();
}
