#pragma once
#include "battle/Fwd.h"
#include "battle/netcode/snapshots/Saved.h"
#include "core/ids/battle.h"
#include "engine/scene/Component.h"

// What a round changes in a follow-up impact.
struct SkillAdditionImpactEffectMemento {
    static constexpr auto PoolType = SyncSimulation::GameStateType::SkillAdditionImpact;

    // The target has begun to bounce.
    bool skillAdditionImpactReady = false;

    // The effects have run.
    bool start = false;

    FIELDS(SkillAdditionImpactEffectMemento, skillAdditionImpactReady, start)
};

// A follow-up impact: a pooled object that a hit leaves on its target. When the target bounces it runs its hit volume,
// sound and effect once, and ends.
class SkillAdditionImpact : public Component, public StateOwner {
public:
    using SkillAdditionImpactState = ids::SkillAdditionImpact_SkillAdditionImpactState;

    void OnCreated() override;

    void OnDestroyed() override { ReturnRingBuffer(); }

    // Hangs the follow-up on `owner`, the fighter who was hit.
    void InitData(Actor* owner, Actor* attacker, ::Skill* skill, int32_t effectIndex, HitCallback onHit);

    void LocalUpdate();
    bool CheckReady();
    bool StateCheck() const;

    void Reset() { m_state = {}; }

    // Leaves the target. Under sync the object is only switched off, because a rollback may bring it back.
    void EndSkillAdditionImpact();

    // Switches the object on exactly when its target holds it.
    void FollowOwnerState();

    void ReturnToPool();

    // Is null without a hit volume.
    ::Skill* OwnerSkill() const;

    void Serialize();
    void DeSerialize();
    void ReturnRingBuffer();

    Ref<Actor> Attacker;
    Ref<SkillImpactInfo> m_skillImpactInfo;

    // The frame of the hit that left the follow-up.
    int32_t attachFrame = 0;

    // The last frame in which the ProjectileManager saw an actor refer to it. No rollback restores it.
    int32_t lastNamedFrame = 0;

    SkillAdditionImpactState m_skillAdditionImpactState{}; // the game doesn't read this
    FIELDS_OF(SkillAdditionImpact, Component, m_skillAdditionImpactState)

private:
    Saved<SkillAdditionImpactEffectMemento> m_state{this};

    bool IsOwnerBouncing() const;
    bool IsHeld() const;

    Ref<Actor> m_owner;
    std::vector<Ref<SkillEffectBase>> m_skillEffectList;

    // Is true only inside LocalUpdate, while the effects start.
    bool m_isStarting = false;
};
