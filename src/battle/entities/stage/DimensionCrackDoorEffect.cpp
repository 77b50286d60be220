#include "battle/entities/stage/DimensionCrackDoorEffect.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "core/time/Time.h"
#include "engine/graphics/Renderer.h"

REGISTER(DimensionCrackDoorEffect);

static void HideRiftPhase(ParticleSystem* phase)
{
    if (phase)
        phase->object->SetActive(false);
}

static void PlayRiftPhase(ParticleSystem* phase)
{
    if (!phase)
        return;
    phase->object->SetActive(true);
    phase->Play();
}

void DimensionCrackDoorEffect::Rewind()
{
    for (ParticleSystem* phase : {m_startParticle, m_loopParticle, m_endParticle})
        HideRiftPhase(phase);
    m_currentStep = 0;
    m_elapsedTime = 0;
}

void DimensionCrackDoorEffect::NextStep()
{
    ++m_currentStep;
    m_elapsedTime = 0;
}

bool DimensionCrackDoorEffect::Elapse(float seconds)
{
    m_elapsedTime += Time::deltaTime();
    return m_elapsedTime > seconds;
}

void DimensionCrackDoorEffect::SetTypeStartLoop()
{
    m_type = Type::StartLoop;
    Rewind();
}

void DimensionCrackDoorEffect::SetTypeLoopEnd()
{
    if (std::exchange(m_type, Type::LoopEnd) != Type::LoopEnd)
        Rewind();
}

void DimensionCrackDoorEffect::OnLateFrame()
{
    switch (m_type) {
    case Type::Normal: return UpdateNormalType();
    case Type::StartLoop: return UpdateStartLoop();
    case Type::LoopEnd: return UpdateLoopEnd();
    }
}

void DimensionCrackDoorEffect::UpdateNormalType()
{
    const Character* fighter = InGameManager::View()->currentControlCharacter();
    if (fighter && (m_currentStep > 0 || Length(fighter->position() - transform->Position()) < m_distance))
        UpdateStartLoop();
}

void DimensionCrackDoorEffect::UpdateStartLoop()
{
    if (m_currentStep == 0) {
        HideRiftPhase(m_loopParticle);
        HideRiftPhase(m_endParticle);
        PlayRiftPhase(m_startParticle);
        NextStep();
    } else if (m_currentStep == 1 && Elapse(m_startTime)) {
        HideRiftPhase(m_endParticle);
        PlayRiftPhase(m_loopParticle);
        NextStep();
    }
}

void DimensionCrackDoorEffect::UpdateLoopEnd()
{
    constexpr float openSeconds = 1.5f;
    if (m_currentStep == 0) {
        PlayRiftPhase(m_loopParticle);
        NextStep();
    } else if (m_currentStep == 1 && Elapse(openSeconds)) {
        PlayRiftPhase(m_endParticle);
        NextStep();
    } else if (m_currentStep == 2 && Elapse(m_endTime)) {
        HideRiftPhase(m_loopParticle);
        NextStep();
    }
}
