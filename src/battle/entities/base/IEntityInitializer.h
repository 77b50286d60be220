#pragma once
#include "battle/Fwd.h"

// Assembles one kind of entity. BaseEntity::Initialize runs the steps in the order in which they stand here.
class IEntityInitializer {
public:
    virtual ~IEntityInitializer() = default;

    virtual void SetTag(BaseEntity* entity) = 0;
    virtual void SetMovement(BaseEntity* entity) = 0;
    virtual void SetInputController(BaseEntity* entity) = 0;
    virtual void SetAudio(BaseEntity* entity) = 0;
    virtual void SetPelvis(BaseEntity* entity) = 0;
    virtual void SetCollider(BaseEntity* entity) = 0;
    virtual void SetAnimation(BaseEntity* entity) = 0;
    virtual void SetBattle(BaseEntity* entity) = 0;
    virtual void SetAI(BaseEntity* entity) = 0;
    virtual void SetFSM(BaseEntity* entity) = 0;
    virtual void SetStat(BaseEntity* entity) = 0;
    virtual void SetRenderer(BaseEntity* entity) = 0;
    virtual void SetEnemyLayers(BaseEntity* entity) = 0;
    virtual void SetTimer(BaseEntity* entity) = 0;
    virtual void SetAnimationEffectController(BaseEntity* entity) = 0;
    virtual void SetTraits(BaseEntity* entity) = 0;
};
