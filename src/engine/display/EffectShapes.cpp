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

// The same for one of several properties, which then don't depend on one another or on the particle's direction.
float ScatterOf(int32_t particle, int32_t property)
{
    uint32_t mixed = uint32_t(particle) * 73856093u ^ uint32_t(property) * 19349663u;
    mixed = (mixed ^ mixed >> 13) * 0x5bd1e995u;
    return float((mixed ^ mixed >> 15) & 0xffff) / 0xffff;
}

float EasedOut(float progress)
{
    return 1 - (1 - progress) * (1 - progress);
}

// Rises from 0 to 1 and falls again.
float Swell(float progress)
{
    return Sin(progress * 180 * RadiansPerDegree);
}

// The direction over the ground in which a particle goes.
Vec3 WayOf(int32_t particle)
{
    const float angle = particle * GoldenAngle * RadiansPerDegree;
    return {Cos(angle), 0, Sin(angle)};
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
    Burst burst{place.Position(),     particles.startSize * std::abs(particles.transform->WorldScale().y),
                particles.Progress(), particles.color,
                place.Forward(),      place.Up()};
    burst.loops = particles.loop;
    if (!burst.loops)
        burst.strength = std::clamp(std::min(6 * burst.progress + 0.4f, 2 * (1 - burst.progress)), 0.0f, 1.0f);
    if (const Ref<Renderer> look = particles.object->Get<Renderer>(); look && !look->materials.empty())
        burst.color = palette::Tinted(burst.color, Surface::Of(*look).color);
    switch (particles.shape) {
    case ParticleSystem::Shape::Spark: return AddSpark(burst);
    case ParticleSystem::Shape::Ring: return AddRing(burst);
    case ParticleSystem::Shape::Rise: return AddRise(burst);
    case ParticleSystem::Shape::Flame: return AddFlame(burst);
    case ParticleSystem::Shape::Lightning: return AddLightning(burst);
    case ParticleSystem::Shape::Dust: return AddDust(burst);
    case ParticleSystem::Shape::Rubble: return AddRubble(burst);
    case ParticleSystem::Shape::Leaves: return AddLeaves(burst);
    case ParticleSystem::Shape::Shock: return AddShock(burst);
    case ParticleSystem::Shape::Gather: return AddGather(burst);
    case ParticleSystem::Shape::Slash: return AddSlash(burst);
    case ParticleSystem::Shape::Rays: return AddRays(burst);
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

bool EffectShapes::HidesItsObject(const Burst& burst, Vec3 offset) const
{
    return burst.loops && Dot(Normalize({offset.x, 0, offset.z}), m_view->forward) < -0.7f;
}

void EffectShapes::AddRise(const Burst& burst)
{
    constexpr int32_t Streaks = 14;
    for (int32_t i = 0; i < Streaks; ++i) {
        const float age = std::fmod(burst.progress + float(i) / Streaks, 1.0f);
        const float angle = i * GoldenAngle * RadiansPerDegree;
        const float radius = 0.4f + 0.2f * VarietyOf(i);
        const Vec3 offset{Cos(angle) * radius, 0.1f + 1.8f * age, Sin(angle) * radius};
        if (HidesItsObject(burst, offset))
            continue;
        const Vec3 middle = burst.center + offset * burst.size;
        const float strength = 4 * age * (1 - age) * burst.size;
        AddRibbon(middle, middle + Vec3{0, 0.12f * strength, 0}, 0.05f * strength, 0, burst.color);
        AddRibbon(middle, middle - Vec3{0, 0.3f * strength, 0}, 0.05f * strength, 0, burst.color);
    }
}

void EffectShapes::AddTongue(Vec3 root, float height, float width, float sway, Color color)
{
    // How far up, and how wide there.
    constexpr std::pair<float, float> Outline[] = {{0, 0},    {0.05f, 0.6f}, {0.2f, 0.95f},
                                                   {0.4f, 1}, {0.65f, 0.6f}, {1, 0}};
    const auto at = [&](float up) { return root + Vec3{0, height * up, 0} + m_view->right * (sway * up * up); };
    for (size_t i = 1; i < std::size(Outline); ++i) {
        const auto [low, lowWidth] = Outline[i - 1];
        const auto [high, highWidth] = Outline[i];
        const Vec3 from = m_view->right * (lowWidth * width / 2);
        const Vec3 to = m_view->right * (highWidth * width / 2);
        AddTriangle(at(low) - from, at(low) + from, at(high) + to, color);
        AddTriangle(at(low) - from, at(high) + to, at(high) - to, color);
    }
}

void EffectShapes::AddDisc(Vec3 center, float radius, Color color)
{
    constexpr int32_t Step = 30;
    for (int32_t degrees = 0; degrees < 360; degrees += Step)
        AddTriangle(center, center + Across(degrees) * radius, center + Across(degrees + Step) * radius, color);
}

// The hearts come after all tongues, so that the fire is one body with a bright core.
void EffectShapes::AddFlame(const Burst& burst)
{
    constexpr int32_t Tongues = 11;
    const auto add = [&](float share, Color color) {
        for (int32_t i = 0; i < Tongues; ++i) {
            const float age = std::fmod(burst.progress + ScatterOf(i, 0), 1.0f);
            const float height = burst.size * burst.strength * (0.4f + 0.6f * ScatterOf(i, 5)) * Swell(age);
            const float sway = 0.22f * burst.size * Sin((age + ScatterOf(i, 0)) * 360 * RadiansPerDegree);
            const Vec3 root = burst.center + WayOf(i) * (burst.size * (0.1f + 0.32f * ScatterOf(i, 3))) +
                              Vec3{0, 0.25f * age * burst.size, 0};
            AddTongue(root, share * height, share * 0.3f * burst.size * (0.5f + 0.5f * Swell(age)), share * sway,
                      color);
        }
    };
    add(1, burst.color);
    add(0.6f, palette::Faded(palette::Gold, burst.color.a));
}

// The bolts take another way several times a second. Those that play around a fighter stay behind them.
void EffectShapes::AddLightning(const Burst& burst)
{
    constexpr int32_t Bolts = 7;
    constexpr int32_t Joints = 5;
    constexpr int32_t Flashes = 6;
    constexpr float Start = 0.25f;
    const auto flash = int32_t(burst.progress * Flashes);
    const Vec3 center = burst.center + m_view->forward * (burst.loops ? 0.5f * burst.size : 0);
    const auto add = [&](float width, Color color) {
        for (int32_t i = 0; i < Bolts; ++i) {
            const int32_t seed = i + flash * Bolts;
            const float degrees = (i + 0.7f * ScatterOf(seed, 0)) * 360 / Bolts;
            const float length = burst.size * (0.5f + 0.6f * ScatterOf(seed, 1)) * burst.strength;
            Vec3 from = center + Across(degrees) * (Start * length);
            for (int32_t joint = 1; joint <= Joints; ++joint) {
                const float along = float(joint) / Joints;
                const float aside = (ScatterOf(seed, joint + 2) - 0.5f) * 0.42f * length;
                const Vec3 to =
                    center + Across(degrees) * (length * Lerp(Start, 1.0f, along)) + Across(degrees + 90) * aside;
                const float thick = width * burst.size;
                AddRibbon(from, to, thick * (1.1f - along + 1.0f / Joints), thick * (1.1f - along), color);
                from = to;
            }
        }
    };
    add(0.085f, burst.color);
    add(0.035f, {1, 1, 1, burst.color.a});
}

void EffectShapes::AddDust(const Burst& burst)
{
    constexpr int32_t Clouds = 12;
    const float left = 1 - burst.progress;
    const auto add = [&](float share, float lift, Color color) {
        for (int32_t i = 0; i < Clouds; ++i) {
            const float radius = burst.size * (0.13f + 0.12f * ScatterOf(i, 2)) * std::min(1.0f, 1.6f * left) *
                                 std::min(1.0f, 0.5f + 4 * burst.progress);
            const Vec3 middle = burst.center +
                                WayOf(i) * (burst.size * (0.25f + 0.85f * ScatterOf(i, 0)) * EasedOut(burst.progress)) +
                                Vec3{0, radius + 0.3f * burst.size * ScatterOf(i, 4) * burst.progress, 0};
            AddDisc(middle + (m_view->up - m_view->right) * (lift * radius), share * radius, color);
        }
    };
    const Color shade{0.8f * burst.color.r, 0.76f * burst.color.g, 0.76f * burst.color.b, burst.color.a};
    add(1, 0, shade);
    add(0.8f, 0.12f, burst.color);
}

void EffectShapes::AddRubble(const Burst& burst)
{
    constexpr int32_t Stones = 13;
    constexpr int32_t Corners = 5;
    const Color shade{0.6f * burst.color.r, 0.6f * burst.color.g, 0.66f * burst.color.b, burst.color.a};
    for (int32_t i = 0; i < Stones; ++i) {
        const float time = burst.loops ? std::fmod(burst.progress + ScatterOf(i, 0), 1.0f) : burst.progress;
        const float radius = burst.size * (0.05f + 0.09f * ScatterOf(i, 2)) * std::min(1.0f, 4 * (1 - time));
        const float rise = 3.2f + 2.6f * ScatterOf(i, 4);
        const float height = std::max(0.0f, rise * time - 5.6f * time * time);
        if (HidesItsObject(burst, WayOf(i)))
            continue;
        const Vec3 middle = burst.center + WayOf(i) * (burst.size * (0.3f + 0.9f * ScatterOf(i, 1) * time)) +
                            Vec3{0, radius + burst.size * height, 0};
        const auto corner = [&](int32_t at) {
            const float out = 0.75f + 0.4f * ScatterOf(i, 6 + at % Corners);
            return middle + Across(at * 360.0f / Corners + 500 * time * (i % 2 ? 1 : -1)) * (radius * out);
        };
        for (int32_t at = 0; at < Corners; ++at)
            AddTriangle(middle, corner(at), corner(at + 1), at < 2 ? shade : burst.color);
    }
}

void EffectShapes::AddLeaves(const Burst& burst)
{
    constexpr int32_t Count = 16;
    const Color shade{0.7f * burst.color.r, 0.7f * burst.color.g, 0.7f * burst.color.b, burst.color.a};
    for (int32_t i = 0; i < Count; ++i) {
        const float age = burst.loops ? std::fmod(burst.progress + ScatterOf(i, 0), 1.0f) : burst.progress;
        const float angle = (i * GoldenAngle + 200 * age) * RadiansPerDegree;
        const float radius = 0.45f + 0.3f * ScatterOf(i, 2) + 0.4f * age;
        const Vec3 offset{Cos(angle) * radius, 2 * age * (0.4f + 0.6f * ScatterOf(i, 4)), Sin(angle) * radius};
        if (HidesItsObject(burst, offset))
            continue;
        const Vec3 middle = burst.center + offset * burst.size;
        const float length = 0.14f * burst.size * std::min(1.0f, 5 * std::min(age, 1 - age));

        // A leaf that tumbles shows its narrow side now and then.
        const float turn = i * GoldenAngle + 400 * age;
        const Vec3 along = Across(turn) * length;
        const Vec3 aside = Across(turn + 90) * (0.42f * length * Sin(5 * angle));
        AddTriangle(middle - along, middle + aside, middle + along, burst.color);
        AddTriangle(middle - along, middle - aside, middle + along, shade);
    }
}

void EffectShapes::AddShock(const Burst& burst)
{
    constexpr int32_t Step = 10;
    constexpr float AboveTheShadows = 0.02f;
    const float outer = burst.size * (0.3f + 1.1f * EasedOut(burst.progress));
    const float inner = outer - 0.38f * burst.size * (1 - burst.progress);
    const Vec3 center = burst.center + Vec3{0, AboveTheShadows, 0};
    const auto out = [](int32_t degrees) {
        return Vec3{Cos(degrees * RadiansPerDegree), 0, Sin(degrees * RadiansPerDegree)};
    };
    for (int32_t degrees = 0; degrees < 360; degrees += Step) {
        const Vec3 from = out(degrees);
        const Vec3 to = out(degrees + Step);
        AddTriangle(center + from * inner, center + from * outer, center + to * outer, burst.color);
        AddTriangle(center + from * inner, center + to * outer, center + to * inner, burst.color);
    }
}

void EffectShapes::AddGather(const Burst& burst)
{
    constexpr int32_t Streaks = 18;
    for (int32_t i = 0; i < Streaks; ++i) {
        const float age = std::fmod(burst.progress + ScatterOf(i, 0), 1.0f);
        const Vec3 out = Across(i * GoldenAngle) * (burst.size * (0.8f + 0.4f * ScatterOf(i, 2)));
        const float far = 1 - age;
        const float length = 0.45f * Swell(age);
        AddRibbon(burst.center + out * far, burst.center + out * (far + length),
                  0.07f * burst.size * burst.strength * Swell(age), 0, burst.color);
    }
}

// The crescent's tail follows its head, and catches up with it at the end.
void EffectShapes::AddSlash(const Burst& burst)
{
    constexpr int32_t Steps = 14;
    constexpr float From = -70 * RadiansPerDegree;
    constexpr float Sweep = 190 * RadiansPerDegree;
    const float head = EasedOut(std::min(1.0f, 1.8f * burst.progress));
    const float tail = burst.progress * burst.progress;
    const auto add = [&](float thickness, Color color) {
        const auto edge = [&](int32_t step, float share) {
            const float along = float(step) / Steps;
            const float angle = From + Sweep * Lerp(tail, head, along);
            const float width = thickness * std::min(1 - burst.progress, 1.5f * (head - tail)) * Swell(along * along);
            return burst.center +
                   (burst.up * Cos(angle) + burst.forward * Sin(angle)) * (burst.size * (1 - share * width));
        };
        for (int32_t step = 0; step < Steps; ++step) {
            AddTriangle(edge(step, 0), edge(step, 1), edge(step + 1, 1), color);
            AddTriangle(edge(step, 0), edge(step + 1, 1), edge(step + 1, 0), color);
        }
    };
    add(0.5f, burst.color);
    add(0.2f, {1, 1, 1, burst.color.a});
}

void EffectShapes::AddRays(const Burst& burst)
{
    constexpr int32_t Beams = 14;
    constexpr float Behind = 1.5f;
    const Vec3 center = burst.center + m_view->forward * Behind;
    const float opacity = std::min(1.0f, 4 * (1 - burst.progress));
    for (int32_t i = 0; i < Beams; ++i) {
        const float middle = (i + 2 * burst.progress) * 360 / Beams;
        const float half = i % 2 ? 8 : 5;
        const Vec3 left = Across(middle - half) * (12 * burst.size);
        const Vec3 right = Across(middle + half) * (12 * burst.size);
        AddTriangle(center, center + left, center + right, palette::Faded(burst.color, opacity));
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
