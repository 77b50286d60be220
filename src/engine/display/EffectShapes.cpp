#include "engine/display/EffectShapes.h"

#include "engine/display/Gl.h"
#include "engine/display/Surface.h"
#include "engine/graphics/Renderer.h"
#include "engine/math/Palette.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {
namespace {
constexpr float RadiansPerDegree = 3.14159265f / 180;

// Turning on by this angle spreads any number of things evenly, yet without a pattern.
constexpr float GoldenAngle = 137;

// A number from 0 to 1 that differs for each particle.
float VarietyOf(int32_t particle)
{
    return std::fmod(particle * 0.618f, 1.0f);
}

float EasedOut(float progress)
{
    return 1 - (1 - progress) * (1 - progress);
}

// Hands the edges of a collider's shape to `line`, in the collider's own space.
template <class AddEdge>
void TraceCollider(const Collider& collider, const AddEdge& line)
{
    const auto ring = [&](Vec3 middle, Vec3 a, Vec3 b) {
        constexpr int32_t Step = 15;
        const auto at = [&](int32_t degrees) {
            return middle + a * Cos(degrees * RadiansPerDegree) + b * Sin(degrees * RadiansPerDegree);
        };
        for (int32_t degrees = 0; degrees < 360; degrees += Step)
            line(at(degrees), at(degrees + Step));
    };
    const auto ball = [&](Vec3 middle, float radius) {
        ring(middle, {radius, 0, 0}, {0, radius, 0});
        ring(middle, {radius, 0, 0}, {0, 0, radius});
        ring(middle, {0, radius, 0}, {0, 0, radius});
    };
    constexpr Vec3 Axes[] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
    if (const auto* sphere = dynamic_cast<const SphereCollider*>(&collider))
        ball(sphere->center, sphere->radius);
    if (const auto* box = dynamic_cast<const BoxCollider*>(&collider)) {
        for (int32_t along = 0; along < 3; ++along) {
            const Vec3 a = Axes[(along + 1) % 3];
            const Vec3 b = Axes[(along + 2) % 3];
            for (const Vec3 edge : {a + b, a - b, b - a, -a - b})
                line(box->center + Scale(box->size / 2, edge - Axes[along]),
                     box->center + Scale(box->size / 2, edge + Axes[along]));
        }
    }
    if (const auto* capsule = dynamic_cast<const CapsuleCollider*>(&collider)) {
        const int32_t along = std::clamp(capsule->direction, 0, 2);
        const Vec3 end = Axes[along] * std::max(capsule->height / 2 - capsule->radius, 0.0f);
        const Vec3 a = Axes[(along + 1) % 3] * capsule->radius;
        const Vec3 b = Axes[(along + 2) % 3] * capsule->radius;
        ball(capsule->center - end, capsule->radius);
        ball(capsule->center + end, capsule->radius);
        for (const Vec3 side : {a, -a, b, -b})
            line(capsule->center - end + side, capsule->center + end + side);
    }
}
} // namespace

void EffectShapes::Begin(const internal::View& view)
{
    m_view = &view;
    m_vertices.clear();
}

void EffectShapes::AddTriangle(Vec3 a, Vec3 b, Vec3 c, Color color)
{
    for (const Vec3& corner : {a, b, c})
        m_vertices.push_back({corner, gl::Premultiplied(color)});
}

void EffectShapes::AddRibbon(Vec3 from, Vec3 to, float startWidth, float endWidth, Color color)
{
    const Vec3 sight = m_view->isFlat ? m_view->forward : from - m_view->position;
    const Vec3 side = Normalize(Cross(to - from, sight)) / 2;
    AddTriangle(from - side * startWidth, from + side * startWidth, to + side * endWidth, color);
    AddTriangle(from - side * startWidth, to + side * endWidth, to - side * endWidth, color);
}

Vec3 EffectShapes::Across(float degrees) const
{
    return m_view->right * Cos(degrees * RadiansPerDegree) + m_view->up * Sin(degrees * RadiansPerDegree);
}

void EffectShapes::Add(const ParticleSystem& particles)
{
    if (!particles.IsPlaying())
        return;
    const Transform& place = particles.emitFrom ? *particles.emitFrom->transform : *particles.transform;
    Burst burst{place.Position(), particles.startSize * std::abs(particles.transform->WorldScale().y),
                particles.Progress(), particles.color};
    if (const Ref<Renderer> look = particles.object->Get<Renderer>(); look && !look->materials.empty())
        burst.color = palette::Tinted(burst.color, Surface::Of(*look).color);
    switch (particles.shape) {
    case ParticleSystem::Shape::Spark: return AddSpark(burst);
    case ParticleSystem::Shape::Ring: return AddRing(burst);
    case ParticleSystem::Shape::Rise: return AddRise(burst);
    }
}

void EffectShapes::AddSpark(const Burst& burst)
{
    constexpr int32_t Spikes = 14;
    constexpr int32_t StarPoints = 8;
    constexpr float Flight = 0.6f;
    const float left = 1 - burst.progress;
    for (int32_t i = 0; i < Spikes; ++i) {
        const Vec3 out = Across(i * GoldenAngle) * burst.size;
        const float reach = 0.55f + 0.45f * VarietyOf(i);
        const float start = Flight * reach * EasedOut(burst.progress);
        const float end = start + 0.42f * reach * left;
        AddRibbon(burst.center + out * start, burst.center + out * end, 0.075f * burst.size * left, 0, burst.color);
    }
    const float radius = 0.32f * burst.size * left * left;
    for (int32_t i = 0; i < StarPoints; ++i) {
        const Vec3 tip = Across(12 + i * 360.0f / StarPoints) * (i % 2 ? 0.7f * radius : radius);
        AddRibbon(burst.center, burst.center + tip, 0.55f * radius, 0, {1, 1, 1, burst.color.a});
    }
}

void EffectShapes::AddRing(const Burst& burst)
{
    constexpr int32_t Step = 10;
    const float outer = burst.size * (0.25f + 0.45f * EasedOut(burst.progress));
    const float inner = outer - 0.14f * burst.size * (1 - burst.progress);
    for (int32_t degrees = 0; degrees < 360; degrees += Step) {
        const Vec3 from = Across(degrees);
        const Vec3 to = Across(degrees + Step);
        AddTriangle(burst.center + from * inner, burst.center + from * outer, burst.center + to * outer, burst.color);
        AddTriangle(burst.center + from * inner, burst.center + to * outer, burst.center + to * inner, burst.color);
    }
}

void EffectShapes::AddRise(const Burst& burst)
{
    constexpr int32_t Streaks = 14;
    for (int32_t i = 0; i < Streaks; ++i) {
        const float age = std::fmod(burst.progress + float(i) / Streaks, 1.0f);
        const float angle = i * GoldenAngle * RadiansPerDegree;
        const float radius = 0.4f + 0.2f * VarietyOf(i);
        const Vec3 middle =
            burst.center + Vec3{Cos(angle) * radius, 0.1f + 1.8f * age, Sin(angle) * radius} * burst.size;
        const float strength = 4 * age * (1 - age) * burst.size;
        AddRibbon(middle, middle + Vec3{0, 0.12f * strength, 0}, 0.05f * strength, 0, burst.color);
        AddRibbon(middle, middle - Vec3{0, 0.3f * strength, 0}, 0.05f * strength, 0, burst.color);
    }
}

void EffectShapes::AddLine(const Renderer& line)
{
    const Color color = Surface::Of(line).color;
    const auto widthAt = [&](size_t point) {
        return Lerp(line.startWidth, line.endWidth, float(point) / (line.points.size() - 1));
    };
    for (size_t i = 1; i < line.points.size(); ++i)
        AddRibbon(line.points[i - 1], line.points[i], widthAt(i - 1), widthAt(i), color);
}

void EffectShapes::AddOutline(const Collider& collider)
{
    constexpr float Width = 0.015f;
    const Transform& transform = *collider.transform;
    const Color color = collider.isTrigger ? palette::Gold : palette::Green;
    TraceCollider(collider, [&](Vec3 from, Vec3 to) {
        AddRibbon(transform.PointToWorld(from), transform.PointToWorld(to), Width, Width, color);
    });
}
} // namespace engine
