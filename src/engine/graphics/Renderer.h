#pragma once
#include "engine/graphics/Material.h"
#include "engine/scene/Component.h"

namespace engine {
struct Mesh : Asset {
    std::vector<Vec3> vertices, normals;
    std::vector<Vec2> uv;
    std::vector<int32_t> triangles;
    Bounds bounds;
    static Mesh* Create(std::string name);
    Mesh* Copy() const;
};

struct Renderer : Component {
    enum class Kind { Mesh, Skinned, Particles, Line } kind = Kind::Mesh;
    Ref<Mesh> mesh;
    std::vector<Ref<Material>> materials; // shared with whoever else uses them
    bool castsShadows = true, receivesShadows = true;
    std::vector<Vec3> points; // of a line
    float startWidth = 1, endWidth = 1;
    Material* Own(size_t index = 0); // the first call puts a copy of its own in the shared one's place

    FIELDS_OF(Renderer, Component, kind, mesh, materials, castsShadows, receivesShadows, points, startWidth, endWidth)

private:
    void OnCreated() override;
    void OnDestroyed() override;
};
NAMES(Renderer::Kind, Mesh, Skinned, Particles, Line)

struct ParticleSystem : Component {
    float duration = 1, startSize = 1, speed = 1;
    bool loop = false, playOnEnable = true;
    Ref<Renderer> emitFrom; // the mesh whose surface emits
    void Play(bool withChildren = true);
    void Stop(bool withChildren = true);
    void Simulate(float dt); // by hand, this system alone

    bool IsPlaying() const { return m_isPlaying; }

    float Progress() const; // how much of its duration has run, 0 to 1
    FIELDS_OF(ParticleSystem, Component, duration, startSize, speed, loop, playOnEnable, emitFrom)

private:
    friend void AdvanceParticles();
    void OnEnabled() override;
    void OnDisabled() override;
    void Advance(float dt);
    float m_time = 0;
    bool m_isPlaying = false, m_isByHand = false; // by hand from Simulate until Play: the engine moves it no more
};
} // namespace engine
