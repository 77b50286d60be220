#pragma once
#include "battle/entities/actor/Actor.h"
#include "core/patterns/StateMachine.h"

// A companion that follows one fighter, plays along with its poses and shows up in its skills. It can't be hurt, and
// its card and stats are its owner's.
class Pet : public Actor {
public:
    using Actor::Initialize;

    // `id` is the owner's uid.
    void Initialize(Actor* owner, int32_t id);

    void SetTeam(::Team* team);
    void Release(bool excludeMesh) override;
    void LocalUpdate() override;
    bool HandleMessage(const Telegram& msg) override;
    void OnDead() override;

    // Brings the pet back with its owner.
    void Revival();

    // A pet is never among the activated actors, and has no body to hit.
    void OnEnabled() override {}

    void OnDisabled() override {}

    void InitializeCollider() override {}

    // These are null after Release.
    Actor* Owner() { return m_owner; }

    const Actor* Owner() const { return m_owner; }

    ::PetMovement* PetMovement() { return m_petMovement; }

    const ::PetMovement* PetMovement() const { return m_petMovement; }

    ::CharacterData::Character* CharacterData() const override;
    GameData::BattleData* BattleData() const override;
    BattleStats* Stats() const override;

    // Returns the owner's animation, or null when the owner is no fighter.
    CharacterAnimationController* GetAnimationMechanim()
    {
        return WithoutConst(std::as_const(*this).GetAnimationMechanim());
    }

    const CharacterAnimationController* GetAnimationMechanim() const;

    ModelPreset* GetModelPreset() override;

    SceneObject* GetOriginModelPreset() const override { return m_modelPreset; }

    using Actor::SetDirection;

    // Left shows the mirrored mesh.
    void SetDirection(Movement_Direction dir) override;

    bool IsIdle() const override;
    void Run() override;
    void StopRun() override;
    void Speed(float speed) override;

    // The pet runs when it is further away than this.
    float PlayRunDistance() const { return std::max(m_runDistance, 0.01f); }

    // Tells whether pets play along with this animation of their owner.
    static bool IsFollowAnimation(AnimationState state);

    void OwnerStartAnimation(AnimationState animState);
    void OwnerEndAnimation(AnimationState animState);

    // Counts a hit for the owner's side. Nothing calls this yet.
    void ProcessCombo();

    Part<::Team> Team;
    Part<PetAnimationController> AnimationController;
    std::unique_ptr<StateMachine<Pet>> FSM;
    float m_lastForward = 0; // nothing reads this yet

    // The template sets these.
    Ref<SceneObject> m_modelPreset;

    // The name of the owner's node that the pet follows.
    std::string m_moveTarget;

    float m_runDistance = 0.2f; // metres

    // How quickly the pet catches up: its smoothing time in seconds.
    float m_normalFactor = 0.2f;

    bool m_isHoldGround = false;      // the pet doesn't leave the ground
    bool m_checkCollisionWall = true; // walls stop the pet
    FIELDS_OF(Pet, Actor, m_modelPreset, m_moveTarget, m_runDistance, m_normalFactor, m_isHoldGround,
              m_checkCollisionWall)

private:
    Ref<Actor> m_owner;
    Ref<::PetMovement> m_petMovement;
};
