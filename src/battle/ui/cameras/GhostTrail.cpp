#include "battle/ui/cameras/GhostTrail.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/entities/fighter/Character.h"
#include "core/time/Time.h"
#include "engine/display/Display.h"
#include "engine/scene/World.h"

REGISTER(GhostTrail);
REGISTER(GhostGenerator);
REGISTER(GhostDrawTarget);
REGISTER(ghosttest);

namespace {
enum GhostPass { GhostBlend, GhostClear, GhostFade };

void DrawGhosts(const Texture* trail, const Material* material, const Texture& frame, Texture& result)
{
    if (trail && material)
        Display::Copy(*trail, result, material, GhostBlend);
    else
        Display::Copy(frame, result);
}
} // namespace

bool GhostTrail::Prepare(Ref<Material>& material, Ref<Texture>& trail, const Texture& frame) const
{
    if (!material && !shader.empty())
        material = Material::Create(shader);
    if (!material)
        return false;
    if (!trail) {
        trail = Texture::Create(frame.width, frame.height);
        Display::Copy(frame, *trail.Get(), material, GhostClear);
    }
    return true;
}

void GhostTrail::Advance(Material& material, Texture& trail, const Texture& frame, bool mayCapture)
{
    if (mayCapture && shotElapsed > period) {
        Display::Copy(frame, trail, &material, GhostBlend);
        shotElapsed = 0;
    }
    shotElapsed += Time::deltaTime();
    if (!m_faded)
        m_faded = Texture::Create(trail.width, trail.height);
    Display::Copy(trail, *m_faded.Get(), &material, GhostClear);
    material.Set("_alpha", Time::deltaTime() * disappearSpeed);
    Display::Copy(trail, *m_faded.Get(), &material, GhostFade);
    Display::Copy(*m_faded.Get(), trail);
}

void GhostTrail::OnDestroyed()
{
    Destroy(m_faded);
}

void GhostGenerator::OnImage(Texture& source, Texture& target)
{
    actor = InGameManager::View()->currentControlCharacter();
    if (Prepare(mat, rt, source) && actor)
        Advance(*mat.Get(), *rt.Get(), source, true);
    Display::Copy(source, target);
}

void GhostDrawTarget::OnImage(Texture& source, Texture& target)
{
    DrawGhosts(GhostGenerator::rt, GhostGenerator::mat, source, target);
}

void ghosttest::OnImage(Texture& source, Texture& result)
{
    const bool isReady = Prepare(mat, rt, source);
    if (target)
        return DrawGhosts(rt, mat, source, result);
    if (!actor)
        actor = World::Find<const Character>();
    if (isReady && actor) {
        const bool moves = actor->movement && actor->movement->velocity() != Vec3{};
        Advance(*mat.Get(), *rt.Get(), source, moves || actor->currentSkill());
    }
    Display::Copy(source, result);
}

void ghosttest::OnDestroyed()
{
    GhostTrail::OnDestroyed();
    Destroy(mat);
}
