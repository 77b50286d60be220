#pragma once
#include "engine/graphics/Material.h"
#include "engine/scene/Component.h"

namespace engine {
// Triangles in local space. Files can always name the built-in meshes "@Box", "@Ball", "@Capsule", "@Cone", "@Taper"
// and "@Plane". They are 1 unit across and 1 high, but for the capsule, which is 2 high, and the flat plane.
struct Mesh : Asset {
    std::vector<Vec3> vertices;
    std::vector<Vec3> normals;
    std::vector<Vec2> uv;

    // Three indices into `vertices` for each triangle, clockwise as seen from outside.
    std::vector<int32_t> triangles;

    // Whoever changes the vertices must update the bounds.
    Bounds bounds;

    // A mesh from Create or Copy lives until it is passed to Destroy.
    static Mesh* Create(std::string name);
    Mesh* Copy() const;
};

// Draws a mesh with its object's transform, or a line, while the component is running.
//
// A renderer without a mesh on an object named "shadow" draws the shadows of its parent's mesh and of all meshes below
// the parent, flat on the ground. No other shadows are drawn.
struct Renderer : Component {
    ~Renderer() override;

    enum class Kind { Mesh, Skinned, Particles, Line };

    Kind kind = Kind::Mesh;
    Ref<Mesh> mesh;

    // Changing one of these materials changes it for all its users. See Own.
    std::vector<Ref<Material>> materials;

    // The engine keeps these two settings for the game, and does not act on them.
    bool castsShadows = true;
    bool receivesShadows = true;

    // Only Kind::Line uses the points and the widths. The points lie in the world, wherever the object is.
    std::vector<Vec3> points;
    float startWidth = 1; // world units
    float endWidth = 1;   // world units

    // Returns a material that only this renderer uses, or null when there is none at `index` or it is an overlay.
    // The first call replaces the shared material with a copy, which is destroyed with the renderer.
    Material* Own(size_t index = 0);

    FIELDS_OF(Renderer, Component, kind, mesh, materials, castsShadows, receivesShadows, points, startWidth, endWidth)

private:
    void OnCreated() override;
};
NAMES(Renderer::Kind, Mesh, Skinned, Particles, Line)

// A particle effect. The engine keeps only its running time, in scaled time, and simulates no single particles.
// It stops at the end of its duration unless it loops, and whenever it or its object is switched off.
struct ParticleSystem : Component {
    enum class Shape {
        Spark, // spikes fly out of a white star
        Ring,  // a circle widens and thins
        Rise,  // streaks rise from the ground around the object

        Flame,     // tongues of fire lick up from the object
        Lightning, // jagged bolts flash out of the middle
        Dust,      // clouds roll outwards over the ground
        Rubble,    // stones are thrown up, and fall
        Leaves,    // leaves or feathers whirl up around the object
        Shock,     // a ring widens flat over the ground
        Gather,    // streaks fly into the middle
        Slash,     // a crescent sweeps over the object, from behind it to the front
        Rays,      // beams of light turn behind the object, as the camera sees it
    };

    Shape shape = Shape::Spark;

    // The material of a Renderer on the same object tints this colour.
    Color color{1, 0.784f, 0.227f, 1};

    float duration = 1; // seconds

    // Scales the whole effect, as the object's own scale does.
    float startSize = 1;

    // The factor by which the effect's time runs faster.
    float speed = 1;

    bool loop = false;
    bool playOnEnable = true;

    // When set, the effect appears where this renderer's object is.
    Ref<Renderer> emitFrom;

    // Starts from the beginning, even when already playing. A system that is not running does not start.
    // `withChildren` includes all systems on this object and below it.
    void Play(bool withChildren = true);

    // Nothing calls this yet.
    void Stop(bool withChildren = true);

    // Advances this system alone, if it is playing. From then until the next Play, the engine no longer advances it.
    void Simulate(float dt);

    // Leaves out a part of the effect, if it is playing. Unlike after Simulate, the engine goes on advancing it.
    void Advance(float dt);

    bool IsPlaying() const { return m_isPlaying; }

    // Returns how much of the duration has passed, from 0 to 1.
    float Progress() const;

    FIELDS_OF(ParticleSystem, Component, duration, startSize, speed, loop, playOnEnable, emitFrom, shape, color)

private:
    friend void AdvanceParticles();

    void OnEnabled() override;
    void OnDisabled() override;

    float m_time = 0; // seconds
    bool m_isPlaying = false;

    // Set by Simulate and cleared by Play.
    bool m_isByHand = false;
};
NAMES(ParticleSystem::Shape, Spark, Ring, Rise, Flame, Lightning, Dust, Rubble, Leaves, Shock, Gather, Slash, Rays)
} // namespace engine
