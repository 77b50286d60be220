#include "battle/entities/stage/StageParticles.h"

#include "core/math/FloatCompare.h"
#include "core/time/Time.h"
#include "engine/graphics/Renderer.h"

REGISTER(ParticleFormation);
REGISTER(ParticleObject);

void ParticleFormation::ActiveParticleCount(int32_t activeCount)
{
    if (activeCount < 0)
        return;
    if (activeCount != 0 && activeCount < count)
        isExtinction = true;
    count = activeCount;
    for (int32_t index = 0; index < std::ssize(m_particleList); ++index) {
        SceneObject* particle = m_particleList[index];
        if (!particle)
            continue;
        if (index < count)
            particle->transform->SetLocalRotation(Quat::Euler(0, 360.0f / count * index, 0));
        else if (isExtinction && particle->IsActive())
            PlayExtinction(*particle->transform);
        particle->SetActive(index < count);
    }
}

// A particle's object stands in the ring's centre, and its first child on the ring.
void ParticleFormation::PlayExtinction(const Transform& particle)
{
    isExtinction = false;
    if (!m_ExtinctionParticle)
        return;
    const Transform* place = particle.Children().empty() ? &particle : particle.Children().front();
    m_ExtinctionParticle->transform->SetPosition(place->Position());
    m_ExtinctionParticle->SetActive(true);
}

void ParticleFormation::OnFrame()
{
    if (activeRecoveryCount < recoveryCount)
        Recover();
    if (!m_ExtinctionParticle || !m_ExtinctionParticle->IsActive())
        return;
    const Ref<ParticleSystem> system = m_ExtinctionParticle->FindBelow<ParticleSystem>();
    if (system && !system->IsPlaying())
        m_ExtinctionParticle->SetActive(false);
}

void ParticleFormation::Recover()
{
    if (FloatCompare::LessThan(remainRecoveryTime, recoveryTime)) {
        remainRecoveryTime += Time::deltaTime();
        return;
    }
    remainRecoveryTime = 0;
    ActiveParticleCount(++activeRecoveryCount);
}

void ParticleObject::PlayParticle()
{
    for (ParticleSystem* system : m_particleList)
        if (system)
            system->Play();
}

void ParticleObject::OnEventFromAnimation()
{
    if (m_nTargetFloor > 0)
        m_nTargetFloor -= 1;
    else
        PlayParticle();
}

// --- Nothing calls these yet ---

void ParticleFormation::AllDisableParticle()
{
    for (SceneObject* particle : m_particleList)
        if (particle)
            particle->SetActive(false);
}

void ParticleFormation::RecoveryEffect(float time, int32_t activeCount)
{
    if (activeCount == 0)
        return;
    recoveryCount = activeCount;
    activeRecoveryCount = 0;
    recoveryTime = time / activeCount;
    remainRecoveryTime = 0;
}
