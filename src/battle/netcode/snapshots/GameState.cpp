#include "battle/netcode/snapshots/GameState.h"

#include "app/services/GameDefine.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/hits/CatchActor.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/AIMoveController.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/timers/TimerManager.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/animation/IActorAnimation.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/stage/MovingWallCenterPosition.h"
#include "battle/netcode/snapshots/SimulationCallBackManager.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "engine/base/Assert.h"
#include "engine/scene/Transform.h"

namespace SyncSimulation {
// Every fighter of a duel has this kind of movement.
static AIMoveController& MoveControllerOf(Character* player)
{
    return dynamic_cast<AIMoveController&>(*player->movement.operator->());
}

static InGameFighterData::Progress RecordProgressOf(const Character* player)
{
    return player->InGameData ? player->InGameData->GetProgress() : InGameFighterData::Progress{};
}

static void RollBackRecord(Character* player, const InGameFighterData::Progress& progress)
{
    if (player->InGameData)
        player->InGameData->RollBackTo(progress);
}

void GameState::Serialize(const RecordedObjects& recorded)
{
    saveFrame = SyncClock::current->m_currentFrame;
    SerializeActorState(recorded.p1, Player1);
    SerializeActorState(recorded.p2, Player2);
    record1 = RecordProgressOf(recorded.p1);
    record2 = RecordProgressOf(recorded.p2);
    ProjectileManager::Instance()->CreateMemento(common);
    common.projectileIDIssuance = ProjectileManager::Instance()->ProjectileIDIssuance;
    common.isPause = InGameManager::Instance()->IsPauseGameTime;
    common.isUltimate = InGameManager::Instance()->isUltimateSkill;
    common.battleSpeed = Time::BattleSpeed;
    common.timeScale = Clock::TimeScale();
    common.realtimeSinceStartup = SyncClock::current->m_realtimeSinceStartup;
    common.centerWallPosition = recorded.wall ? recorded.wall->position() : Vec3();
    common.restrictLeft = GameDefine::LeftRestrictPosition;
    common.restrictRight = GameDefine::RightRestrictPosition;
    common.hideHitDelay = IActorAnimation::HideHitDelay;
}

void GameState::SerializeActorState(Character* player, ActorGameState& state)
{
    MoveControllerOf(player).CreateMemento(state.moveController);
    player->CreateMemento(state.character);
    player->AnimationController->CreateMemento(state.aniController);
    player->BattleController()->CreateMemento(state.battle);
    if (player->m_catchActor)
        player->m_catchActor->CreateMemento(state.catchInfo);
    if (player->DamagedComboManager)
        player->DamagedComboManager->CreateMemento(state.damagedCombo);

    const UIActionButton* button = player->inputController->ReceiveButton();
    state.receiveBtnState = button->state;
    state.isDirty = button->isDirty;
    state.pressed = button->m_pressed;
}

void GameState::DeSerialize(const RecordedObjects& recorded) const
{
    ASSERT(SyncClock::current->m_currentFrame == saveFrame, "the rings restore the current frame, so set that first");
    InGameManager* battle = InGameManager::Instance();
    ProjectileManager* projectiles = ProjectileManager::Instance();
    SyncClock::current->m_realtimeSinceStartup = common.realtimeSinceStartup;
    battle->SimulationCallback()->RemoveCallback(saveFrame);
    battle->IsPauseGameTime = common.isPause;
    projectiles->SetIDIssuance(common.projectileIDIssuance);
    battle->isUltimateSkill = common.isUltimate;
    projectiles->RemovePredictionProjectile();
    Time::BattleSpeed = common.battleSpeed;
    Time::SetTimeScale(common.timeScale);
    TimerManager::Instance()->RemovePredictionTimer();
    if (recorded.wall)
        recorded.wall->transform->SetPosition(common.centerWallPosition);
    GameDefine::LeftRestrictPosition = common.restrictLeft;
    GameDefine::RightRestrictPosition = common.restrictRight;
    IActorAnimation::HideHitDelay = common.hideHitDelay;

    // A grab that is undone lets go of its victim before either fighter is put back, whichever of them held the other.
    const std::pair<Character*, const ActorGameState&> players[] = {{recorded.p1, Player1}, {recorded.p2, Player2}};
    for (const auto& [player, state] : players)
        if (player->m_catchActor)
            player->m_catchActor->SetMementoPost(state.catchInfo);

    // The effects of one fighter may write to the other. So all effects go back before any fighter does.
    for (const auto& [player, state] : players)
        RestoreEffects(player, state);
    for (const auto& [player, state] : players)
        RestoreFighter(player, state);
    for (const auto& [player, state] : players)
        if (player->m_catchActor)
            player->m_catchActor->SetMemento(state.catchInfo);
    projectiles->SetMemento(common);

    // Frame 0 may have been saved while the fighters still had the records of the round before.
    if (saveFrame > 0) {
        RollBackRecord(recorded.p1, record1);
        RollBackRecord(recorded.p2, record2);
    }
}

void GameState::DeSerializeActorState(Character* player, const ActorGameState& state)
{
    RestoreEffects(player, state);
    RestoreFighter(player, state);
}

void GameState::RestoreEffects(Character* player, const ActorGameState& state)
{
    player->RestoreLooks(state.character);
    player->BattleController()->SetMemento(state.battle);
}

void GameState::RestoreFighter(Character* player, const ActorGameState& state)
{
    AIMoveController& movement = MoveControllerOf(player);
    movement.SetMemento(state.moveController);
    player->AnimationController->SetMemento(state.aniController);
    player->SetMemento(state.character);
    movement.SetMementoPost(state.moveController);
    player->BattleController()->SetMementoPost(state.battle);
    if (player->DamagedComboManager)
        player->DamagedComboManager->SetMemento(state.damagedCombo);

    UIActionButton* button = player->inputController->ReceiveButton();
    button->state = state.receiveBtnState;
    button->isDirty = state.isDirty;
    button->m_pressed = state.pressed;
}
} // namespace SyncSimulation
