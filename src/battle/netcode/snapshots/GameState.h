#pragma once
#include "battle/combat/controllers/BattleMemento.h"
#include "battle/combat/hits/CatchMemento.h"
#include "battle/combat/movement/AIMoveControllerMemento.h"
#include "battle/combat/stats/DamagedComboManager.h"
#include "battle/entities/animation/CharacterAnimationControllerMemento.h"
#include "battle/entities/fighter/CharacterMemento.h"
#include "battle/netcode/snapshots/CommonGameState.h"
#include "data/model/match/InGameFighterData.h"

namespace SyncSimulation {
// One fighter at the end of a frame. Its skills' effects and its abilities keep their own history.
struct ActorGameState {
    AIMoveControllerMemento moveController;
    CharacterMemento character;
    CharacterAnimationControllerMemento aniController;
    BattleMemento battle;
    CatchMemento catchInfo;
    DamagedComboMgrMemento damagedCombo;

    // These three belong to the receive button of the fighter's input controller.
    AnimationState receiveBtnState = AnimationState::None;
    bool isDirty = false;
    bool pressed = false;

    FIELDS(ActorGameState, moveController, character, aniController, battle, catchInfo, damagedCombo, receiveBtnState,
           isDirty, pressed)
};

// Who a snapshot is taken of. The wall may be missing.
struct RecordedObjects {
    Ref<Character> p1;
    Ref<Character> p2;
    Ref<MovingWallCenterPosition> wall;
};

// The battle at the end of a frame.
struct GameState {
    // Fills this record, and makes the objects with a history of their own save the current frame.
    void Serialize(const RecordedObjects& recorded);

    // The service's current frame must be `saveFrame` already.
    void DeSerialize(const RecordedObjects& recorded) const;

    static void SerializeActorState(Character* player, ActorGameState& state);

    // Leaves out the grab: only DeSerialize, which has both fighters, restores that.
    static void DeSerializeActorState(Character* player, const ActorGameState& state);

    // The frame that is held, or -1.
    int32_t saveFrame = -1;

    // The local fighter and its opponent.
    ActorGameState Player1;
    ActorGameState Player2;

    CommonGameState common;

    // What the two have done in this round, for the achievements. No rule reads it.
    InGameFighterData::Progress record1;
    InGameFighterData::Progress record2;

    FIELDS(GameState, saveFrame, Player1, Player2, common, record1, record2)

private:
    static void RestoreEffects(Character* player, const ActorGameState& state);
    static void RestoreFighter(Character* player, const ActorGameState& state);
};
} // namespace SyncSimulation
