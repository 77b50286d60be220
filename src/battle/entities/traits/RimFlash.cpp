#include "battle/entities/traits/RimFlash.h"

#include "battle/entities/actor/Actor.h"
#include "engine/graphics/Renderer.h"
#include "engine/system/Clock.h"

void RimFlash::Flash(Actor& actor)
{
    constexpr float power = 4;
    constexpr double seconds = 0.1;
    for (Renderer* renderer : actor.materials.m_renderers)
        for (size_t index = 0; renderer && index < renderer->materials.size(); ++index)
            if (Material* material = renderer->Own(index))
                material->Set("_RimPower", power);
    m_flashing = &actor;
    m_endTime = Clock::Time() + seconds;
}

void RimFlash::OnFrame()
{
    if (m_flashing && Clock::Time() >= m_endTime)
        std::exchange(m_flashing, nullptr)->materials.ChangeDefaultRimLightData();
}
