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
    };

    void AddSpark(const Burst& burst);
    void AddRing(const Burst& burst);
    void AddRise(const Burst& burst);

    // The direction in the plane of the screen that lies so many degrees from its right.
    Vec3 Across(float degrees) const;

    void AddRibbon(Vec3 from, Vec3 to, float startWidth, float endWidth, Color color);
    void AddTriangle(Vec3 a, Vec3 b, Vec3 c, Color color);

    const internal::View* m_view = nullptr;
    std::vector<Vertex> m_vertices;
};
} // namespace engine
