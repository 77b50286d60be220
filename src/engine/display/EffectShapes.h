#pragma once
#include "engine/graphics/GraphicsInternal.h"

namespace engine {
// Collects unlit triangles that face a camera: particle effects, lines, and the outlines of colliders.
// An effect's shape follows from its progress alone, so a frame that is drawn again looks the same.
class EffectShapes {
public:
    struct Vertex {
        Vec3 position;
        Vec4 color; // premultiplied
    };

    // Forgets the triangles so far. The view must outlive the calls that follow.
    void Begin(const internal::View& view);

    void Add(const ParticleSystem& particles);
    void AddLine(const Renderer& line);
    void AddOutline(const Collider& collider);

    std::span<const Vertex> Vertices() const { return m_vertices; }

private:
    // One particle effect at one moment.
    struct Burst {
        Vec3 center;
        float size = 1;
        float progress = 0;
        Color color;

        // The directions of the object, of length 1.
        Vec3 forward;
        Vec3 up;

        // Below 1 while an effect that doesn't loop begins or ends.
        float strength = 1;
        bool loops = false;
    };

    void AddSpark(const Burst& burst);
    void AddRing(const Burst& burst);
    void AddRise(const Burst& burst);
    void AddFlame(const Burst& burst);
    void AddLightning(const Burst& burst);
    void AddDust(const Burst& burst);
    void AddRubble(const Burst& burst);
    void AddLeaves(const Burst& burst);
    void AddShock(const Burst& burst);
    void AddGather(const Burst& burst);
    void AddSlash(const Burst& burst);
    void AddRays(const Burst& burst);

    // A lasting effect leaves the view of the fighter whom it surrounds free.
    bool HidesItsObject(const Burst& burst, Vec3 offset) const;

    // The direction in the plane of the screen that lies so many degrees from its right.
    Vec3 Across(float degrees) const;

    void AddRibbon(Vec3 from, Vec3 to, float startWidth, float endWidth, Color color);

    // `sway` is how far the tip hangs over to the right.
    void AddTongue(Vec3 root, float height, float width, float sway, Color color);
    void AddDisc(Vec3 center, float radius, Color color);
    void AddTriangle(Vec3 a, Vec3 b, Vec3 c, Color color);

    const internal::View* m_view = nullptr;
    std::vector<Vertex> m_vertices;
};
} // namespace engine
