#include "engine/graphics/Renderer.h"

#include "engine/base/Systems.h"
#include "engine/scene/RunningList.h"
#include "engine/system/Clock.h"

namespace engine {
REGISTER(Renderer);
REGISTER(ParticleSystem);
RUNNING_LIST(Renderer);
RUNNING_LIST(ParticleSystem);

// --- Meshes ---
Mesh* Mesh::Create(std::string name)
{
    auto* mesh = new Mesh;
    mesh->name = std::move(name);
    return mesh;
}

Mesh* Mesh::Copy() const
{
    Mesh* copy = Create(name);
    copy->vertices = vertices;
    copy->normals = normals;
    copy->uv = uv;
    copy->triangles = triangles;
    copy->bounds = bounds;
    return copy;
}

// --- Renderers ---
Material* Renderer::Own(size_t index)
{
    if (index >= materials.size() || !materials[index])
        return nullptr;
    // An overlay stays shared, so what tints or flashes a body passes over it.
    if (materials[index]->shader == "Overlay")
        return nullptr;
    if (materials[index]->m_owner != this) {
        materials[index] = materials[index]->Copy();
        materials[index]->m_owner = this;
    }
    return materials[index];
}

// A copy of a live object must not hang on the materials of the first one.
void Renderer::OnCreated()
{
    for (size_t i = 0; i < materials.size(); ++i)
        if (materials[i] && materials[i]->m_owner.WasSet())
            Own(i);
}

// OnDestroyed would not run for a renderer that was never active. References to this one are empty by now.
Renderer::~Renderer()
{
    for (const Ref<Material>& material : materials)
        if (material && material->m_owner.WasSet() && !material->m_owner)
            Destroy(material);
}

// --- Particles ---
// Calls Play or Stop on each system on the object and below it, without making a list of them.
static void CallOnParticlesBelow(const SceneObject& root, void (ParticleSystem::*call)(bool withChildren))
{
    for (Component* component : root.Components())
        if (auto* particles = dynamic_cast<ParticleSystem*>(component))
            (particles->*call)(false);
    for (const Transform* child : root.transform->Children())
        CallOnParticlesBelow(*child->object, call);
}

void ParticleSystem::Play(bool withChildren)
{
    if (withChildren)
        return CallOnParticlesBelow(*object, &ParticleSystem::Play);
    if (!IsRunning())
        return;
    m_time = 0;
    m_isPlaying = true;
    m_isByHand = false;
}

void ParticleSystem::Simulate(float dt)
{
    m_isByHand = true;
    Advance(dt);
}

void ParticleSystem::Advance(float dt)
{
    if (!m_isPlaying)
        return;
    m_time += dt * speed;
    if (m_time < duration)
        return;
    if (loop && duration > 0)
        m_time = std::fmod(m_time, duration);
    else
        m_isPlaying = false;
}

float ParticleSystem::Progress() const
{
    return duration > 0 ? std::clamp(m_time / duration, 0.0f, 1.0f) : 1;
}

void ParticleSystem::OnEnabled()
{
    if (playOnEnable)
        Play(false);
}

void ParticleSystem::OnDisabled()
{
    m_isPlaying = false;
}

void AdvanceParticles()
{
    for (ParticleSystem* particles : internal::Running<ParticleSystem>())
        if (!particles->m_isByHand)
            particles->Advance(Clock::Delta());
}

// --- Nothing calls these yet ---

void ParticleSystem::Stop(bool withChildren)
{
    m_isPlaying = false;
    if (withChildren)
        CallOnParticlesBelow(*object, &ParticleSystem::Stop);
}
} // namespace engine
