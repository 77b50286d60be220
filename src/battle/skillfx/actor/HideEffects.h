#pragma once
#include "battle/entities/actor/Actor.h"
#include "battle/netcode/snapshots/FixedList.h"
#include "battle/skillfx/SkillEffectBase.h"

struct SkillActorHideEffectMemento {
    static constexpr auto PoolType = SyncSimulation::GameStateType::SkillEffectActorHide;

    FixedList<Ref<Actor>, 8> otherActors;

    FIELDS(SkillActorHideEffectMemento, otherActors)
};

// Hides every other actor of the battle, who then can neither move nor be hit.
class SkillEffectOtherActorHide : public SkillEffectBase {
public:
    void StartEffect() override;

    // Doesn't mark the effect as ended, so it runs again in later steps, with nobody left to show.
    void EndEffect() override;

    void EndEffectEmpty() override;
    void DeSerialize() override;

    FIELDS_OF(SkillEffectOtherActorHide, SkillEffectBase)

private:
    void ShowAllAgain();

    Saved<SkillActorHideEffectMemento> m_state{this};
};

// Takes the other fighters out of the picture. They go on fighting.
class SkillEffectAllMonsterHide : public SkillEffectBase, public IMementoExeclude {
public:
    void StartEffect() override;
    void EndEffect() override;

    FIELDS_OF(SkillEffectAllMonsterHide, SkillEffectBase)
};
