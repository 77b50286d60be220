#pragma once
#include "battle/entities/animation/AnimationSpeedAuth.h"
#include "battle/netcode/snapshots/FixedList.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "engine/math/Math.h"

struct SkillEffectAnimationSpeedMemento {
    static constexpr auto PoolType = SyncSimulation::GameStateType::SkillEffectAnimationSpeed;

    // The scheduled callback that restores the speeds, or -1.
    int32_t callBackID = -1;

    // The overrides that the effect has placed, one for each fighter.
    FixedList<AnimationSpeedAuth, 4> authData;

    FIELDS(SkillEffectAnimationSpeedMemento, callBackID, authData)
};

// Imposes an animation speed on the owner or its target, until `m_duration` has passed or the effect ends.
class SkillEffectAnimationSpeed : public SkillEffectBase {
public:
    SkillBehaviour type() const override { return SkillBehaviour::Timescale; }

    void Reset() override;
    void StartEffect() override;
    void EndEffect() override;

    // Nothing calls this yet.
    void ReleaseApplyOption() { ApplyOptions(false); }

    float m_fSpeed = 0;   // a factor
    float m_duration = 0; // seconds of the simulation
    bool m_isApplySelf = false;
    bool m_isApplyEnemies = false;

    // The target must stand in a box of this width and depth around the owner. Zero means anywhere.
    Vec3 m_applyEnemyBound;

    FIELDS_OF(SkillEffectAnimationSpeed, SkillEffectBase, m_fSpeed, m_duration, m_isApplySelf, m_isApplyEnemies,
              m_applyEnemyBound)

private:
    void ApplyOptions(bool set);
    void ApplyActor(Actor* actor, bool enable, bool apply);
    void ApplyEnemies(bool enable, bool apply);
    bool IsInEnemyBound(const Actor& target) const;

    Saved<SkillEffectAnimationSpeedMemento> m_state{this};
};
