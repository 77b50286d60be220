#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "engine/scene/Component.h"

// Runs the effects on its own object without a skill: it starts them after a delay, and cancels them after a duration.
// They get no updates in between, and one with a start frame never starts.
class ProductionEffectAdapter : public Component {
public:
    using State = ids::ProductionEffectAdapter_State;

    void OnFrame() override;

    // Starts over, with the actor as the effects' owner. Without this call they run once, without an owner. Nothing
    // calls this yet.
    void OnStart(Actor* target);

    float m_startTime = 0; // seconds

    // With 0 the effects are never cancelled.
    float m_duration = 0; // seconds

    FIELDS_OF(ProductionEffectAdapter, Component, m_startTime, m_duration)

private:
    void StartEffects();
    void CancelEffects();

    State m_state = State::Start;
    float m_elapsedTime = 0;
    std::vector<Ref<SkillEffectBase>> m_effectBase;
    Ref<Actor> m_targetActor;
};
