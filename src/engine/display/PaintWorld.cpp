// The world as flat-shaded triangles: each camera's, far ones first, so that near ones cover them.
#include "engine/base/Systems.h"
#include "engine/display/Painter.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/RunningList.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"

namespace engine {
using internal::Running;
using internal::View;
RUNNING_LIST(Camera);
RUNNING_LIST(Collider);
RUNNING_LIST(Light);
RUNNING_LIST(ParticleSystem);
RUNNING_LIST(Renderer);

namespace {
// --- What a material looks like ---
Color ColorOf(const Texture& texture)
{
    const internal::Pixels& pixels = internal::PixelsOf(texture);
    if (pixels.pixels.empty())
        return pixels.color;
    constexpr size_t Probes = 16; // spread over the picture
    Vec3 sum;
    for (size_t i = 0; i < Probes; ++i) {
        const uint32_t pixel = pixels.pixels[pixels.pixels.size() * (2 * i + 1) / (2 * Probes)];
        sum = sum + Vec3{float(pixel & 255), float(pixel >> 8 & 255), float(pixel >> 16 & 255)};
    }
    sum = sum / (255.0f * Probes);
    return {sum.x, sum.y, sum.z, 1};
}

Color ColorOf(const Material& material)
{
    auto value = [&](std::string_view property) {
        const Vec4 color = material.Get(property);
        return Color{color.x, color.y, color.z, color.w};
    };
    Color color;
    for (const std::string_view main : {"_MainTex", "_Diffuse"}) {
        const auto texture = material.textures.find(main);
        if (texture == material.textures.end() || !texture->second)
            continue;
        color = ColorOf(*texture->second);
        break;
    }
    if (material.Has("_Color"))
        color = color * value("_Color");
    if (material.Has("_TintAmount")) { // laid over the colour, else multiplied with it
        const float amount = material.Get("_TintAmount").x;
        const Color tint = value("_TintColor");
        color = {Lerp(color.r, tint.r, amount), Lerp(color.g, tint.g, amount), Lerp(color.b, tint.b, amount), color.a};
    } else if (material.Has("_TintColor")) {
        color = color * value("_TintColor");
    }
    if (material.Has("_Opacity"))
        color.a *= material.Get("_Opacity").x;
    return color;
}

Color ColorOf(const Renderer& renderer)
{
    for (const Ref<Material>& material : renderer.materials)
        if (material)
            return ColorOf(*material);
    return {0.8f, 0.8f, 0.8f, 1};
}

// --- Light ---
struct Shade {
    Shade()
    {
        const Lighting& lighting = Lighting::Now();
        ambient = Vec3{lighting.ambient.r, lighting.ambient.g, lighting.ambient.b} * lighting.ambientIntensity;
        for (const Light* light : Running<Light>()) {
            if (light->kind != Light::Kind::Directional)
                continue;
            towards = light->transform->Forward() * -1;
            strength = Vec3{light->color.r, light->color.g, light->color.b} * light->intensity;
            break;
        }
    }

    // Soft: what is turned away from the light still shows its shape.
    Color On(Color color, Vec3 normal) const
    {
        const float part = 0.5f + 0.5f * Dot(normal, towards);
        const Vec3 light = ambient + strength * (0.8f * part);
        return {color.r * light.x, color.g * light.y, color.b * light.z, color.a};
    }

    Vec3 ambient, strength{1, 1, 1};
    Vec3 towards = Normalize({-0.4f, 0.8f, -0.5f});
};

// --- From the world to the screen ---
// The sides of what a camera sees: a point is inside where its distance is not negative. Those of the screen lie a
// little outside, or a rounded corner would leave its last line open.
struct Sides {
    float nearPlane, farPlane;
    static constexpr int32_t Count = 6;

    float Distance(const Vec4& point, int32_t side) const
    {
        const float edge = point.w * 1.01f;
        switch (side) {
        case 0: return point.z - nearPlane;
        case 1: return farPlane - point.z;
        case 2: return edge - point.x;
        case 3: return edge + point.x;
        case 4: return edge - point.y;
        default: return edge + point.y;
        }
    }
};

class Scene {
public:
    Scene(const Camera& camera, Vec2 size) : m_view(camera), m_sides{camera.nearPlane, camera.farPlane}, m_size(size) {}

    void AddMesh(const Mesh& mesh, const Transform& transform, Color color)
    {
        m_places.clear();
        for (const Vec3& vertex : mesh.vertices)
            m_places.push_back(transform.PointToWorld(vertex));
        const Vec3 scale = transform.WorldScale();
        AddTriangles(mesh.triangles, color, scale.x * scale.y * scale.z < 0);
    }

    // A capsule of that size, and what shows where it looks.
    void AddFigure(const Transform& transform, Vec3 center, float radius, float height, Color color)
    {
        const Mesh& capsule = *internal::BuiltInMesh("Capsule");
        const float straight = std::max(height / 2 - radius, 0.0f);
        m_places.clear();
        for (const Vec3& vertex : capsule.vertices) {
            const float end = vertex.y < 0 ? -0.5f : 0.5f;
            const Vec3 round{vertex.x, vertex.y - end, vertex.z};
            m_places.push_back(transform.PointToWorld(center + round * (radius * 2) + Vec3{0, end * 2 * straight, 0}));
        }
        AddTriangles(capsule.triangles, color, false);
        m_places.clear();
        for (const Vec3& vertex : internal::BuiltInMesh("Box")->vertices)
            m_places.push_back(
                transform.PointToWorld(center + Vec3{0, height * 0.2f, radius * 1.4f} + vertex * (radius * 0.8f)));
        AddTriangles(internal::BuiltInMesh("Box")->triangles, color * Color{0.6f, 0.6f, 0.6f, 1}, false);
    }

    void AddLine(const Renderer& line, Color color)
    {
        for (size_t i = 1; i < line.points.size(); ++i) {
            const Vec3 from = line.points[i - 1], to = line.points[i];
            const Vec3 side = Normalize(Cross(to - from, from - m_view.position)) * 0.5f;
            auto width = [&](size_t at) {
                return Lerp(line.startWidth, line.endWidth, float(at) / (line.points.size() - 1));
            };
            const Vec3 a = side * width(i - 1), b = side * width(i);
            AddFlat(std::array{from - a, from + a, to + b, to - b}, color);
        }
    }

    void AddDot(Vec3 middle, float radius, Color color)
    {
        constexpr int32_t Corners = 12;
        std::array<Vec3, Corners> corners;
        for (int32_t i = 0; i < Corners; ++i) {
            const float angle = i * 6.2831853f / Corners;
            corners[i] = middle + (m_view.right * Cos(angle) + m_view.up * Sin(angle)) * radius;
        }
        AddFlat(corners, color);
    }

    // Far ones first, by their farthest corner: what stands on a large floor is drawn after it.
    void Paint(Painter& painter)
    {
        std::ranges::stable_sort(m_triangles, std::greater(), &Triangle::depth);
        m_corners.clear();
        for (const Triangle& each : m_triangles)
            m_corners.insert(m_corners.end(), each.corners.begin(), each.corners.end());
        painter.Triangles(m_corners);
    }

    void Outline(Painter& painter, Vec3 from, Vec3 to, Color color) const
    {
        const Vec4 a = m_view.Project(from), b = m_view.Project(to);
        float start = 0, end = 1;
        for (int32_t side = 0; side < Sides::Count; ++side) {
            const float atA = m_sides.Distance(a, side), atB = m_sides.Distance(b, side);
            if (atA < 0 && atB < 0)
                return;
            if (atA < 0)
                start = std::max(start, atA / (atA - atB));
            if (atB < 0)
                end = std::min(end, atA / (atA - atB));
        }
        if (start < end)
            painter.Line(OnScreen(a + (b - a) * start), OnScreen(a + (b - a) * end), color);
    }

private:
    struct Triangle {
        float depth = 0;
        std::array<SDL_Vertex, 3> corners;
    };

    Vec2 OnScreen(const Vec4& point) const
    {
        return {(0.5f + point.x / point.w / 2) * m_size.x, (0.5f + point.y / point.w / 2) * m_size.y};
    }

    void AddTriangles(const std::vector<int32_t>& triangles, Color color, bool isMirrored)
    {
        for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
            const size_t count = m_places.size();
            if (size_t(triangles[i]) >= count || size_t(triangles[i + 1]) >= count || size_t(triangles[i + 2]) >= count)
                continue;
            const Vec3 a = m_places[triangles[i]], b = m_places[triangles[i + 1]], c = m_places[triangles[i + 2]];
            const Vec3 normal = Normalize(Cross(b - a, c - a)) * (isMirrored ? -1.0f : 1.0f);
            const Vec3 sight = m_view.isFlat ? m_view.forward : a - m_view.position;
            if (Dot(normal, sight) < 0)
                AddFlat(std::array{a, b, c}, m_shade.On(color, normal));
        }
    }

    // A flat shape, cut off at the sides of the view.
    void AddFlat(std::span<const Vec3> places, Color color)
    {
        m_shape.clear();
        for (const Vec3& place : places)
            m_shape.push_back(m_view.Project(place));
        for (int32_t side = 0; side < Sides::Count && !m_shape.empty(); ++side)
            Cut(side);
        if (m_shape.size() < 3)
            return;
        float depth = 0;
        for (const Vec4& point : m_shape)
            depth = std::max(depth, point.z);
        const SDL_Color bytes = Bytes(color);
        auto corner = [&](const Vec4& point) {
            const Vec2 place = OnScreen(point);
            return SDL_Vertex{{place.x, m_size.y - place.y}, bytes, {}};
        };
        for (size_t i = 2; i < m_shape.size(); ++i)
            m_triangles.push_back({depth, {corner(m_shape[0]), corner(m_shape[i - 1]), corner(m_shape[i])}});
    }

    void Cut(int32_t side)
    {
        m_cut.clear();
        for (size_t i = 0; i < m_shape.size(); ++i) {
            const Vec4 &here = m_shape[i], &next = m_shape[(i + 1) % m_shape.size()];
            const float atHere = m_sides.Distance(here, side), atNext = m_sides.Distance(next, side);
            if (atHere >= 0)
                m_cut.push_back(here);
            if ((atHere >= 0) != (atNext >= 0))
                m_cut.push_back(here + (next - here) * (atHere / (atHere - atNext)));
        }
        m_shape.swap(m_cut);
    }

    View m_view;
    Sides m_sides;
    Vec2 m_size;
    Shade m_shade;
    std::vector<Triangle> m_triangles;
    std::vector<Vec3> m_places;
    std::vector<Vec4> m_shape, m_cut;
    std::vector<SDL_Vertex> m_corners;
};

// --- What there is to see ---
bool IsSeen(const Camera& camera, const Component& component)
{
    return camera.layers >> (component.object->layer & 31) & 1;
}

void AddRenderer(Scene& scene, const Renderer& renderer)
{
    const Color color = ColorOf(renderer);
    if (renderer.kind == Renderer::Kind::Line)
        return scene.AddLine(renderer, color);
    if (renderer.kind == Renderer::Kind::Particles)
        return;
    if (renderer.mesh)
        return scene.AddMesh(*renderer.mesh, *renderer.transform, color);
    if (renderer.kind != Renderer::Kind::Skinned)
        return;
    const Ref<CapsuleCollider> capsule = renderer.object->FindAbove<CapsuleCollider>();
    if (capsule)
        scene.AddFigure(*capsule->transform, capsule->center, capsule->radius, capsule->height, color);
    else
        scene.AddFigure(*renderer.transform, {0, 0.9f, 0}, 0.4f, 1.8f, color);
}

void AddParticles(Scene& scene, const ParticleSystem& particles)
{
    if (!particles.IsPlaying())
        return;
    const Ref<Renderer> look = particles.object->Get<Renderer>();
    Color color = look ? ColorOf(*look) : Color{1, 0.9f, 0.6f, 1};
    color.a *= 1 - 0.7f * particles.Progress();
    const Component& place = particles.emitFrom ? static_cast<const Component&>(*particles.emitFrom) : particles;
    scene.AddDot(place.transform->Position(), particles.startSize * (0.1f + 0.4f * particles.Progress()), color);
}

// --- Colliders ---
bool s_showsColliders = false;

struct Outliner {
    const Scene& scene;
    Painter& painter;
    const Transform& transform;
    Color color;

    void Line(Vec3 from, Vec3 to) const
    {
        scene.Outline(painter, transform.PointToWorld(from), transform.PointToWorld(to), color);
    }

    void Ring(Vec3 middle, Vec3 a, Vec3 b) const
    {
        constexpr int32_t Parts = 24;
        auto at = [&](int32_t i) { return middle + a * Cos(i * 6.2831853f / Parts) + b * Sin(i * 6.2831853f / Parts); };
        for (int32_t i = 0; i < Parts; ++i)
            Line(at(i), at(i + 1));
    }

    void Box(Vec3 middle, Vec3 half) const
    {
        for (const float i : {-1.0f, 1.0f}) {
            for (const float j : {-1.0f, 1.0f}) {
                Line(middle + Scale(half, {-1, i, j}), middle + Scale(half, {1, i, j}));
                Line(middle + Scale(half, {i, -1, j}), middle + Scale(half, {i, 1, j}));
                Line(middle + Scale(half, {i, j, -1}), middle + Scale(half, {i, j, 1}));
            }
        }
    }

    void Capsule(const CapsuleCollider& capsule) const
    {
        constexpr Vec3 axes[] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
        const int32_t along = std::clamp(capsule.direction, 0, 2);
        const Vec3 axis = axes[along], a = axes[(along + 1) % 3] * capsule.radius,
                   b = axes[(along + 2) % 3] * capsule.radius;
        const Vec3 end = axis * std::max(capsule.height / 2 - capsule.radius, 0.0f);
        for (const float side : {-1.0f, 1.0f}) {
            Ring(capsule.center + end * side, a, b);
            Ring(capsule.center + end * side, a, axis * capsule.radius);
            Ring(capsule.center + end * side, b, axis * capsule.radius);
            Line(capsule.center - end + a * side, capsule.center + end + a * side);
            Line(capsule.center - end + b * side, capsule.center + end + b * side);
        }
    }
};

void OutlineCollider(const Scene& scene, Painter& painter, const Collider& collider)
{
    const Color color = collider.isTrigger ? Color{1, 0.8f, 0.2f, 1} : Color{0.4f, 1, 0.5f, 1};
    const Outliner outliner{scene, painter, *collider.transform, color};
    if (auto* box = dynamic_cast<const BoxCollider*>(&collider))
        outliner.Box(box->center, box->size * 0.5f);
    if (auto* capsule = dynamic_cast<const CapsuleCollider*>(&collider))
        outliner.Capsule(*capsule);
    if (auto* ball = dynamic_cast<const SphereCollider*>(&collider)) {
        const float r = ball->radius;
        outliner.Ring(ball->center, {r, 0, 0}, {0, r, 0});
        outliner.Ring(ball->center, {r, 0, 0}, {0, 0, r});
        outliner.Ring(ball->center, {0, r, 0}, {0, 0, r});
    }
}

// --- Cameras ---
// Every component on the camera's object may look at its picture. It sees the size alone: image effects are not drawn.
void RunImageHooks(const Camera& camera)
{
    static Ref<Texture> frames[2];
    for (Ref<Texture>& frame : frames) {
        if (!frame)
            frame = new Texture;
        frame->width = Application::Machine().width;
        frame->height = Application::Machine().height;
    }
    const std::vector<Component*> components = camera.object->Components();
    for (Component* component : components) {
        if (!component->IsRunning())
            continue;
        try {
            component->OnImage(*frames[0], *frames[1]);
        } catch (...) {
            LogException("OnImage");
        }
    }
}

void PaintCamera(Painter& painter, Camera& camera)
{
    camera.beforeDrawing.Raise();
    const Rect whole = painter.Whole();
    if (camera.clear == Camera::Clear::Color && !camera.overlay)
        painter.Fill(whole, camera.background);
    if (camera.clear == Camera::Clear::Sky && !camera.overlay)
        painter.Fill(whole, Backdrop);
    Scene scene(camera, {whole.width, whole.height});
    for (const Renderer* renderer : Running<Renderer>())
        if (IsSeen(camera, *renderer))
            AddRenderer(scene, *renderer);
    for (const ParticleSystem* particles : Running<ParticleSystem>())
        if (IsSeen(camera, *particles))
            AddParticles(scene, *particles);
    scene.Paint(painter);
    if (s_showsColliders)
        for (const Collider* collider : Running<Collider>())
            if (IsSeen(camera, *collider))
                OutlineCollider(scene, painter, *collider);
    RunImageHooks(camera);
    camera.afterDrawing.Raise();
}
} // namespace

void PaintWorld(Painter& painter)
{
    std::vector<Ref<Camera>> cameras;
    for (Camera* camera : Running<Camera>())
        if (!camera->overlay)
            cameras.push_back(camera);
    std::ranges::stable_sort(cameras, {}, [](const Ref<Camera>& camera) { return camera->depth; });
    for (const Ref<Camera>& base : cameras) { // its events may end any of them
        if (!base || !base->IsRunning())
            continue;
        PaintCamera(painter, *base);
        const std::vector<Ref<Camera>> stack = base ? base->stack : std::vector<Ref<Camera>>();
        for (const Ref<Camera>& above : stack)
            if (above && above->IsRunning() && above->overlay)
                PaintCamera(painter, *above);
    }
}

void ToggleColliderOutlines()
{
    constexpr Key F3 = Key(int32_t(Key::F1) + 2);
    if (Input::WentDown(F3))
        s_showsColliders = !s_showsColliders;
}
} // namespace engine
