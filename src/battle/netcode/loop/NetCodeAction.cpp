#include "battle/netcode/loop/NetCodeAction.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/CharacterManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/combat/stats/ComboManager.h"
#include "battle/entities/abilities/AbilityManager.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "battle/entities/states/StateSteps.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/entities/visuals/DrawnBody.h"
#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "battle/ui/input/InputController.h"
#include "core/ids/battle.h"
#include "core/time/Time.h"
#include "engine/math/Random.h"
#include "engine/scene/Transform.h"

// Each round counts its frames from 0, so those of the last round would be taken for frames of this one.
static void ForgetFramesOfLastRound(const Character& fighter)
{
    for (Skill* skill : fighter.object->FindAllBelow<Skill>(Which::All))
        skill->ForgetCancelFrame();
    for (SkillEffectBase* effect : fighter.object->FindAllBelow<SkillEffectBase>(Which::All))
        effect->KeepRunOfLastRound();
}

static void PutOnMark(Character& fighter, Vec3 position)
{
    ForgetFramesOfLastRound(fighter);
    fighter.transform->SetPosition(position);
    if (DrawnBody* body = fighter.object->Get<DrawnBody>())
        body->ForgetPlace();
    if (fighter.inputController)
        fighter.inputController->ResetButtons();
    fighter.HoldAnimationSpeed(false);
    fighter.ForgetLastDamagedSkillImpactInfo();
    fighter.movement->Stop();
    fighter.movement->SetSpeed(fighter.RunSpeed());
    fighter.SetSpeedTweak(1);
    if (fighter.AbilityManager)
        fighter.AbilityManager->EndApplied();
    fighter.ClearConditions();
    fighter.battle->Reset();
    fighter.ApplyRootSlope(true);
    CharacterFSMSelector::Idle(fighter);
}

// The clock is about to start at 0 again, so what was stamped with the last round's time moves back with it.
static void MoveTimeStampsBack(Battle& battle, float lastRoundLength)
{
    constexpr float longAgo = -1000; // seconds
    battle.ShiftEmergencyRollTime(lastRoundLength);
    for (Skill* skill : battle.skillList())
        if (skill)
            skill->SetLastEndedTime(longAgo);
}

// Shots and traps that arrive after the end would throw the winner about. They go like the loser of a clash.
static void RemoveProjectilesOf(const Character& loser)
{
    for (Projectile* projectile : ProjectileManager::Projectiles(ProjectileManager::Instance()->projectiles())) {
        if (!projectile || projectile->Owner() != &loser)
            continue;
        projectile->ShowCollisionProjectileEffect({});
        projectile->RemoveProjectile();
    }
}

static void FreezeAfterRound(Character& fighter)
{
    if (fighter.IsBeaten())
        RemoveProjectilesOf(fighter);
    fighter.Immotal = true;
    StateSteps::ForgetInputs(fighter);
    fighter.ResetCombo();
    fighter.ResetTimer();
    fighter.animationDriver->ClearSpeedList();
    fighter.HoldAnimationSpeed(true);
    if (Skill* skill = fighter.currentSkill())
        skill->StopSkillSoundAll();
}

void NetCodeAction_Base::InitializeCharacter()
{
    CharacterManager::Characters& updateList = CharacterManager::Instance()->characterLocalUpdateList();
    updateList.clear();
    Character* mine = netCode->m_myActiveCharacter;
    Character* other = netCode->m_otherActiveCharacter;
    if (mine)
        PutOnMark(*mine, netCode->m_myActiveCharacterPosition);
    if (other)
        PutOnMark(*other, netCode->m_otherActiveCharacterPosition);

    // Both clients step the same side first.
    const bool isMineFirst = netCode->IsMyPosLeft == netCode->UpdateOrder;
    for (Character* fighter : {isMineFirst ? mine : other, isMineFirst ? other : mine})
        if (fighter)
            updateList.push_back(fighter);
    if (netCode->IsPlayerRole())
        NetCodeDebugger_BalanceQALog::RoundStartSlog();
}

void NetCodeAction_Base::SetEnableSyncState(bool state)
{
    netCode->m_enableSync = state;
    if (!state) {
        Random::Battle.Seed(Random::Show.Range(0, 100'000'000));
        return;
    }
    Random::Battle.Seed(0);

    // What slowed the time before the round may have got further on one client than on the other.
    Time::SetTimeScale(1);
    const float lastRoundLength = netCode->m_roundEndClock.value_or(netCode->m_realtimeSinceStartup);
    for (Character* fighter : GetCurrentRoundCharacterList()) {
        fighter->animationDriver->EnableAniamtor(false);
        fighter->Immotal = false;
        fighter->InitializeInputKeySync();
        MoveTimeStampsBack(*fighter->battle.Get(), lastRoundLength);
    }
    netCode->m_roundEndClock.reset();
    netCode->m_realtimeSinceStartup = 0;
    for (const Character* fighter : {netCode->m_myActiveCharacter.Get(), netCode->m_otherActiveCharacter.Get()})
        if (fighter && fighter->Team && fighter->Team->ComboMgr())
            fighter->Team->ComboMgr()->ResetCombo();
}

void NetCodeAction_Base::CharacterRoundEnd()
{
    ++netCode->currentRound;
    for (Character* fighter : GetCurrentRoundCharacterList())
        FreezeAfterRound(*fighter);
    netCode->SetEnableSync(false);
    if (netCode->m_roundEndInfo)
        SendToSceneRoundEndMessage();
}

void NetCodeAction_Base::SendToSceneRoundEndMessage() const
{
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::Scene::RoundEndRecv,
                                              TelegramArgs(*netCode->m_roundEndInfo));
}

std::vector<Ref<Character>> NetCodeAction_Base::GetCurrentRoundCharacterList() const
{
    InGameManager* battle = InGameManager::Instance();
    std::vector<Ref<Character>> fighters;
    for (Character* fighter : {battle->currentControlCharacter(), battle->currentOtherCharacter()})
        if (fighter)
            fighters.push_back(fighter);
    return fighters;
}

void NetCodeAction_Base::AddRoundEndInfo(std::string_view player1AccountId, std::string_view player2AccountID,
                                         NetCodeBase::RoundEndReason reason, int32_t endFrame)
{
    if (!netCode->m_roundEndInfo)
        netCode->m_roundEndInfo = {std::string(player1AccountId), std::string(player2AccountID), reason, endFrame};
}
