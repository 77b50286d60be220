#pragma once
#include "battle/Fwd.h"

// Assembles one kind of entity. BaseEntity::Initialize runs the steps in the order in which they stand here.
// A step does nothing unless it is overridden.
class IEntityInitializer {
public:
    virtual ~IEntityInitializer() = default;

    virtual void SetTag(BaseEntity*) {}

    virtual void SetMovement(BaseEntity*) {}

    virtual void SetInputController(BaseEntity*) {}

    virtual void SetAudio(BaseEntity*) {}

    virtual void SetPelvis(BaseEntity*) {}

    virtual void SetCollider(BaseEntity*) {}

    virtual void SetAnimation(BaseEntity*) {}

    virtual void SetBattle(BaseEntity*) {}

    virtual void SetAI(BaseEntity*) {}

    virtual void SetFSM(BaseEntity*) {}

    virtual void SetStat(BaseEntity*) {}

    virtual void SetRenderer(BaseEntity*) {}

    virtual void SetEnemyLayers(BaseEntity*) {}

    virtual void SetTimer(BaseEntity*) {}

    virtual void SetAnimationEffectController(BaseEntity*) {}

    virtual void SetTraits(BaseEntity*) {}
};

// A team needs no assembling.
class TeamInitializer : public IEntityInitializer {};
