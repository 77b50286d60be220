#include "core/pool/UnscaledTimeParticle.h"

#include "core/time/Time.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

REGISTER(UnscaledTimeParticle);

void UnscaledTimeParticle::OnStarted()
{
    particles = object->FindAllBelow<ParticleSystem>();
}

void UnscaledTimeParticle::OnFrame()
{
    for (const Ref<ParticleSystem>& each : particles)
        if (each)
            each->Simulate(Time::unscaledDeltaTime());
}
