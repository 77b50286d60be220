#pragma once
#include "battle/entities/base/ActorInitializer.h"

// Assembles a pet. Its PetBattleController sees to it that nothing that it does can hurt.
class PetInitializer : public ActorInitializer {
public:
    void SetTag(BaseEntity* entity) override;
    void SetMovement(BaseEntity* entity) override;
    void SetFSM(BaseEntity* entity) override;
    void SetPelvis(BaseEntity* entity) override;
    void SetAnimation(BaseEntity* entity) override;
    void SetBattle(BaseEntity* entity) override;
    void SetRenderer(BaseEntity* entity) override;
    void SetTimer(BaseEntity* entity) override;
    void SetTraits(BaseEntity* entity) override;
};
