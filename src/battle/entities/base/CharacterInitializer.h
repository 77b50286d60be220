#pragma once
// The kinds of fighter. Each class changes only the steps in which it differs from its base.
#include "battle/entities/base/ActorInitializer.h"

// The look and the sound of any fighter.
class CharacterInitializer : public ActorInitializer {
public:
    void SetAnimation(BaseEntity* entity) override;
    void SetRenderer(BaseEntity* entity) override;

    // Null is ignored.
    static void InitializeRenderer(Actor* actor);
};

// A fighter with stats, skills and a body, but without a will.
class CharacterInitializer_Default : public CharacterInitializer {
public:
    void SetStat(BaseEntity* entity) override;
    void SetPelvis(BaseEntity* entity) override;
    void SetCollider(BaseEntity* entity) override;
    void SetAnimation(BaseEntity* entity) override;
    void SetBattle(BaseEntity* entity) override;
    void SetTimer(BaseEntity* entity) override;
    void SetTraits(BaseEntity* entity) override;

protected:
    // Its skills aren't set up yet.
    static CharacterBattleController& AddFighterBattle(Actor& actor);
};

// A fighter that can act. All kinds below are made from it, also the opponent in a duel.
class CharacterInitializer_My : public CharacterInitializer_Default {
public:
    void SetTag(BaseEntity* entity) override;
    void SetMovement(BaseEntity* entity) override;
    void SetInputController(BaseEntity* entity) override;
    void SetFSM(BaseEntity* entity) override;
    void SetEnemyLayers(BaseEntity* entity) override;
    void SetTraits(BaseEntity* entity) override;
};

// A fighter of the local side in a duel. The netcode feeds its input and steps its animator.
class CharacterInitializer_My_Duel_IKS : public CharacterInitializer_My {
public:
    void SetInputController(BaseEntity* entity) override;
    void SetAnimation(BaseEntity* entity) override;
};

// A fighter of the other side in a duel.
class CharacterInitializer_Remote_IKS : public CharacterInitializer_My_Duel_IKS {
public:
    void SetTag(BaseEntity* entity) override;
    void SetInputController(BaseEntity* entity) override;
};

// The fighter of the skill preview. It takes no input, and its skills cost nothing.
class CharacterInitializer_Preview : public CharacterInitializer_My {
public:
    void SetInputController(BaseEntity*) override {}

    void SetBattle(BaseEntity* entity) override;
    void SetAnimation(BaseEntity* entity) override;
};

// The dummy of the skill preview.
class CharacterInitializer_Preview_Enemy : public CharacterInitializer_Preview {
public:
    void SetTag(BaseEntity* entity) override;
};
