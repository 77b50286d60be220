#pragma once
#include "battle/skillfx/interface/InterfaceEffects.h"
#include "core/ids/battle.h"

struct SkillEffectShowUIStopMemento {
    static constexpr auto PoolType = SyncSimulation::GameStateType::SkillEffectShowUIStop;

    // Unscaled seconds since the stop began.
    float time = 0;

    // Counts towards the delay, and is -1 once the fighters have been frozen.
    float actorStopAnimationDelayTime = 0;

    // The stop is under way.
    bool use = false;

    FIELDS(SkillEffectShowUIStopMemento, time, actorStopAnimationDelayTime, use)
};

// Shows a cut-in and stops the fight for its length: the skill's other effects wait, and the owner and its target stand
// still. How long that lasts depends on the templates alone, never on whether the cut-in can be shown.
class SkillEffectShowUIStopGame : public SkillEffectUnitBase {
public:
    SkillEffectShowUIStopGame() { m_resourcePath = "Prefabs/UI_Data/Canvas_Unit/ingame/UIUnit_UltimateSkill_Canvas"; }

    Priority priority() const override { return Priority::Low; }

    bool RunsDuringStop() const override { return true; }

    void Initialize(float animationFrame) override;
    void Reset() override;

    using SkillEffectBase::UpdateEffect;
    void UpdateEffect(float animationTime) override;
    void StartEffect() override;
    void EndEffect() override;
    void DeSerialize() override;

    // Ends the stop, and lets both fighters move again.
    void End();

    // The seconds before the fighters freeze.
    float m_actorStopAnimationDelay = 0;

    // The stop lasts this many seconds, or as long as the unit's longest clip if that is longer.
    float m_duration = 0;

    FIELDS_OF(SkillEffectShowUIStopGame, SkillEffectUnitBase, m_actorStopAnimationDelay, m_duration)

private:
    // The seconds that the stop lasts. 0 means until the effect's end.
    float StopLength() const { return std::max(m_duration, m_clipLength); }

    void MeasureClips();
    bool IsOver() const;
    void ActorSetSpeed(float speed);

    Saved<SkillEffectShowUIStopMemento> m_state{this};
    float m_clipLength = 0; // seconds
    bool m_knowsClips = false;
};
