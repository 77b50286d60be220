#include "battle/entities/traits/RimFlash.h"

#include "battle/entities/actor/Actor.h"
#include "engine/graphics/Renderer.h"
#include "engine/system/Clock.h"

#include <ranges>

constexpr float FlashPower = 4;

void RimFlash::OnCreated()
{
    // More than any fighter has, so that no hit allocates memory.
    constexpr size_t MostMaterials = 64;
    m_flashing.reserve(MostMaterials);
}

void RimFlash::Flash(const Actor& actor)
{
    constexpr double seconds = 0.1;
    for (Renderer* renderer : actor.materials.m_renderers) {
        for (size_t index = 0; renderer && index < renderer->materials.size(); ++index) {
            Material* material = renderer->Own(index);
            if (!material)
                continue;
            if (const float power = material->Get("_RimPower").x; power != FlashPower)
                m_flashing.emplace_back(material, power);
            material->Set("_RimPower", FlashPower);
        }
    }
    m_endTime = Clock::Time() + seconds;
}

void RimFlash::OnFrame()
{
    if (m_flashing.empty() || Clock::Time() < m_endTime)
        return;

    // A rim that has changed during the flash stays as it is. Of a material's two entries the later one counts.
    for (const auto& [material, power] : std::views::reverse(m_flashing))
        if (material && material->Get("_RimPower").x == FlashPower)
            material->Set("_RimPower", power);
    m_flashing.clear();
}
