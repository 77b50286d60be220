#include "battle/skillfx/director/ProductionEffectAdapter.h"

#include "battle/entities/actor/Actor.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "core/time/Time.h"

REGISTER(ProductionEffectAdapter);

void ProductionEffectAdapter::OnFrame()
{
    m_elapsedTime += Time::deltaTime();
    if (m_state == State::Start && m_elapsedTime >= m_startTime)
        StartEffects();
    else if (m_state == State::Update && m_duration > 0 && m_elapsedTime >= m_duration)
        CancelEffects();
}

void ProductionEffectAdapter::StartEffects()
{
    m_state = State::Update;
    m_elapsedTime = 0;
    m_effectBase = object->GetAll<SkillEffectBase>();
    for (SkillEffectBase* effect : m_effectBase) {
        effect->Initialize(0);
        effect->SetOwner(m_targetActor);
        effect->Run();
        effect->UpdateEffect(0);
    }
}

void ProductionEffectAdapter::CancelEffects()
{
    m_state = State::End;
    for (SkillEffectBase* effect : m_effectBase)
        if (effect)
            effect->Cancel();
}

// --- Nothing calls these yet ---

void ProductionEffectAdapter::OnStart(Actor* target)
{
    m_state = State::Start;
    m_elapsedTime = 0;
    m_targetActor = target;
}
