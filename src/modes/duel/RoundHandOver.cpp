#include "modes/duel/RoundHandOver.h"

#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"

using SyncSimulation::ActorGameState;
using SyncSimulation::GameState;

// A cast that was under way has run out since, and stays ended. How far it got depends on the client's line.
static void CopySkill(const SkillBaseInfoMemento& from, SkillBaseInfoMemento& to)
{
    if (!from.isCasting && !to.isCasting)
        to = from;
    else
        to.normalizedTime = to.prevNormalizedTime = to.lastNormalized = 1;
    to.remainCoolTime = from.remainCoolTime;
    to.linkedRemainCoolTime = from.linkedRemainCoolTime;

    // These name a frame and projectiles of the old round.
    to.cancelFrame = -1;
    to.projectileV2IDList.clear();
}

static void CopyPoints(const ActorGameState& from, ActorGameState& to)
{
    to.character.currentHP = from.character.currentHP;
    to.character.isGuardCrash = from.character.isGuardCrash;
    to.character.timers = from.character.timers;
    to.battle.ragePoint = from.battle.ragePoint;
    to.battle.guardPoint = from.battle.guardPoint;
    to.battle.lastRollTime = from.battle.lastRollTime;
    to.battle.keepComboAttack = from.battle.keepComboAttack;
    to.battle.attackStartSkill = from.battle.attackStartSkill;
    to.battle.timers = from.battle.timers;
    for (size_t i = 0; i < to.battle.skillBaseMemento.size(); ++i)
        CopySkill(from.battle.skillBaseMemento.at(i), to.battle.skillBaseMemento[i]);
}

void RoundHandOver::Save()
{
    m_saved.clear();
    InGameManager* battle = InGameManager::Instance();
    for (Character* fighter : {battle->currentControlCharacter(), battle->currentOtherCharacter()})
        if (fighter)
            GameState::SerializeActorState(fighter, m_saved.emplace_back(SavedFighter{fighter, {}}).state);
}

void RoundHandOver::KeepPointsOf(const Character& fighter)
{
    const auto saved =
        std::ranges::find(m_saved, &fighter, [](const SavedFighter& each) { return each.fighter.Get(); });
    if (saved == m_saved.end())
        return;
    saved->state.character.currentHP = fighter.currentHp();
    saved->state.battle.ragePoint = fighter.BattleController()->CurrentRagePoint();
    saved->state.battle.guardPoint = fighter.BattleController()->CurrentGuardPoint();
}

void RoundHandOver::RestorePoints() const
{
    for (const auto& [fighter, saved] : m_saved) {
        if (!fighter)
            continue;
        ActorGameState present;
        GameState::SerializeActorState(fighter, present);
        CopyPoints(saved, present);
        GameState::DeSerializeActorState(fighter, present);
    }
}

void RoundHandOver::RestoreAll()
{
    for (const auto& [fighter, saved] : m_saved)
        if (fighter)
            GameState::DeSerializeActorState(fighter, saved);
    m_saved.clear();
}
