#include "engine/display/WorldPainter.h"

#include "engine/base/Systems.h"
#include "engine/display/GpuAssets.h"
#include "engine/display/WorldShaders.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Renderer.h"
#include "engine/math/Palette.h"
#include "engine/scene/RunningList.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/system/Input.h"

#include <tuple>

namespace engine {
using internal::Running;
using internal::View;
RUNNING_LIST(Collider);
RUNNING_LIST(Light);
RUNNING_LIST(ParticleSystem);
RUNNING_LIST(Renderer);

namespace {
constexpr float OutlineWidth = 0.012f;
constexpr float ShadowHeight = 0.012f;
constexpr Color ShadowColor = palette::Rgb(0x29214d, 0.38f);

bool s_showsColliders = false;

Vec4 Widened(Vec3 vector, float w = 0)
{
    return {vector.x, vector.y, vector.z, w};
}

Vec4 Brightened(Color color, float intensity)
{
    return Vec4{color.r, color.g, color.b, 0} * intensity;
}

bool IsOnLayerOf(const Camera& camera, const Component& component)
{
    return camera.layers >> (component.object->layer & 31) & 1;
}

bool ShowsSky(const Camera& camera)
{
    return camera.clear == Camera::Clear::Sky && !camera.overlay;
}

// Whether a ball reaches into the camera's view.
bool IsInView(const View& view, Vec3 center, float radius)
{
    const Vec4 seen = view.Project(center);
    const float widening = view.isFlat ? 0 : 1;
    return seen.z > -radius && std::abs(seen.x) < seen.w + radius * std::hypot(view.scale.x, widening) &&
           std::abs(seen.y) < seen.w + radius * std::hypot(view.scale.y, widening);
}

Vec4 FogNumbers(const Lighting& lighting)
{
    constexpr float Log2OfE = 1.442695f;
    if (!lighting.fog)
        return {1, 0, 0, 0};
    if (lighting.fogMode == 2)
        return {1, 0, lighting.fogDensity * Log2OfE, 0};
    if (lighting.fogMode == 3)
        return {1, 0, 0, lighting.fogDensity * lighting.fogDensity * Log2OfE};
    const float length = std::max(lighting.fogEnd - lighting.fogStart, 1e-3f);
    return {lighting.fogEnd / length, -1 / length, 0, 0};
}

gl::Program MeshProgram(const char* defines)
{
    return {shaders::MeshVertex, shaders::MeshFragment, std::string(defines) + shaders::WorldPrelude};
}
} // namespace

WorldPainter::Basis WorldPainter::Basis::Of(const Transform& transform)
{
    Basis basis;
    for (const Transform* each = &transform; each; each = each->Parent()) {
        const internal::Pose drawn = each->DrawnLocal();
        for (Vec3* vector : {&basis.origin, &basis.x, &basis.y, &basis.z})
            *vector = drawn.rotation * Scale(drawn.scale, *vector);
        basis.origin = basis.origin + drawn.position;
    }
    return basis;
}

WorldPainter::WorldPainter(GpuAssets& assets)
    : m_assets(assets), m_meshPrograms{MeshProgram(""),
                                       MeshProgram("#define SMOOTH\n"),
                                       MeshProgram("#define CEL\n"),
                                       MeshProgram("#define TEXTURED\n"),
                                       MeshProgram("#define TEXTURED\n#define SMOOTH\n"),
                                       MeshProgram("#define TEXTURED\n#define CEL\n")},
      m_effectProgram(shaders::EffectVertex, shaders::EffectFragment, shaders::WorldPrelude),
      m_skyProgram(gl::CoveringVertexShader, shaders::SkyFragment)
{}

void WorldPainter::Paint(const Camera& camera, bool isFine)
{
    Clear(camera);
    const View view(camera);
    if (!std::isfinite(Dot(view.position, view.forward) + view.scale.x))
        return TellUndrawable(camera, "its place or angle is not a number");
    m_isFine = isFine;
    m_isMirrored = camera.mirrored;
    SetProjection(camera, view);
    SetLighting();
    Collect(camera, view);

    glDisable(GL_BLEND);
    glEnable(GL_CULL_FACE);
    glDepthFunc(GL_LEQUAL);
    DrawSolids();
    DrawOutlines();
    glDepthMask(GL_FALSE);
    glDisable(GL_CULL_FACE);
    if (ShowsSky(camera) && Lighting::Now().fog)
        DrawSky(view);
    glEnable(GL_BLEND);
    DrawShadows(camera);
    DrawBlended();
    DrawEffects(camera, view);
    glDepthMask(GL_TRUE);
}

void WorldPainter::Clear(const Camera& camera)
{
    if (camera.clear == Camera::Clear::Nothing)
        return;
    const bool clearsColor = !camera.overlay && camera.clear != Camera::Clear::Depth;
    const Vec4 color = gl::Premultiplied(ShowsSky(camera) ? Lighting::Now().sky : camera.background);
    glClearColor(color.x, color.y, color.z, color.w);
    glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT | (clearsColor ? GL_COLOR_BUFFER_BIT : 0));
}

void WorldPainter::SetProjection(const Camera& camera, const View& view)
{
    const auto along = [&](Vec3 axis) { return Widened(axis, -Dot(axis, view.position)); };
    const Vec4 distance = along(view.forward);
    const Vec4 one{0, 0, 0, 1};
    const float nearest = view.isFlat ? camera.nearPlane : std::max(camera.nearPlane, 0.01f);
    const float range = std::max(camera.farPlane - nearest, 0.01f);
    const float farthest = nearest + range;
    const Vec4 depth = view.isFlat ? (distance * 2 - one * (farthest + nearest)) / range
                                   : (distance * (farthest + nearest) - one * (2 * farthest * nearest)) / range;
    m_numbers.toScreen = {along(view.right) * view.scale.x, along(view.up) * view.scale.y, depth,
                          view.isFlat ? one : distance};
    m_numbers.eye = Widened(view.isFlat ? view.position - view.forward * 1000 : view.position);
}

// A scene without a directional light is lit from above, so that it shows at all.
void WorldPainter::SetLighting()
{
    const Lighting& lighting = Lighting::Now();
    m_numbers.ambient = Brightened(lighting.ambient, lighting.ambientIntensity);
    m_numbers.fogColor = Brightened(lighting.fogColor, 1);
    m_numbers.fog = FogNumbers(lighting);
    m_numbers.toSun = Widened(Normalize({-0.4f, 0.8f, -0.5f}));
    m_numbers.sun = Brightened({}, 0.8f);
    for (const Light* light : Running<Light>()) {
        if (light->kind != Light::Kind::Directional)
            continue;
        m_numbers.toSun = Widened(-light->transform->Forward());
        m_numbers.sun = Brightened(light->color, light->intensity);
        return;
    }
}

void WorldPainter::Collect(const Camera& camera, const View& view)
{
    m_solids.clear();
    m_blended.clear();
    for (const Renderer* renderer : Running<Renderer>()) {
        const bool isMesh = renderer->kind == Renderer::Kind::Mesh || renderer->kind == Renderer::Kind::Skinned;
        if (isMesh && renderer->mesh && IsOnLayerOf(camera, *renderer))
            AddPiece(*renderer, view);
    }

    // Near solids come first, so that the pixels behind them are never shaded.
    std::ranges::sort(m_solids, {}, [](const Piece& piece) {
        return std::tuple(piece.surface.queue, -int32_t(piece.surface.shading), piece.distance, piece.order);
    });
    std::ranges::sort(m_blended, {},
                      [](const Piece& piece) { return std::tuple(piece.surface.queue, -piece.distance, piece.order); });
}

void WorldPainter::AddPiece(const Renderer& renderer, const View& view)
{
    constexpr float CloseUp = 0.25f; // of the screen's height
    const Mesh& mesh = *renderer.mesh;
    const Basis basis = Basis::Of(*renderer.transform);
    const Vec3 center = basis.At(mesh.bounds.center);
    const Vec3 size = Scale({Length(basis.x), Length(basis.y), Length(basis.z)}, mesh.bounds.extents);
    if (!std::isfinite(Length(center) + Length(size)))
        return TellUndrawable(renderer, "its transform is not a number");
    const bool hasBounds = mesh.bounds.extents.x >= 0;
    if (hasBounds && !IsInView(view, center, Length(size) + OutlineWidth))
        return;

    const Vec4 seen = view.Project(center);
    const bool isFine = m_isFine || size.x * view.scale.y > CloseUp * seen.w;
    const gl::Geometry* geometry = m_assets.GeometryOf(isFine ? internal::FineMeshOf(mesh) : mesh);
    const Surface surface = Surface::Of(renderer);
    if (!geometry || !(surface.color.a > 0))
        return;
    std::vector<Piece>& pieces = surface.IsBlended() ? m_blended : m_solids;
    pieces.push_back({geometry, basis, size, surface, seen.z, pieces.size()});
}

void WorldPainter::Draw(const gl::Geometry& geometry, const Basis& basis, const Surface& surface)
{
    const auto& [origin, x, y, z] = basis;
    const float side = basis.IsMirrored() ? -1 : 1;
    m_numbers.toWorld = {Vec4{x.x, y.x, z.x, origin.x}, {x.y, y.y, z.y, origin.y}, {x.z, y.z, z.z, origin.z}};
    m_numbers.toNormal = {Widened(Cross(y, z) * side), Widened(Cross(z, x) * side), Widened(Cross(x, y) * side)};
    m_numbers.color = gl::Premultiplied(surface.color);
    m_numbers.tint = {surface.tint.r, surface.tint.g, surface.tint.b, surface.tint.a};
    m_numbers.rim = Widened(surface.rim);
    m_numbers.uv = {surface.uv.x, surface.uv.y, surface.uv.width, surface.uv.height};
    if (surface.texture)
        m_assets.ImageOf(*surface.texture).Bind();
    m_meshPrograms[size_t(surface.shading) + (surface.texture ? 3 : 0)].Use(m_numbers.All());
    glFrontFace(basis.IsMirrored() == m_isMirrored ? GL_CW : GL_CCW);
    gl::Switch(GL_DEPTH_TEST, surface.testsDepth);
    geometry.Draw();
}

void WorldPainter::DrawSolids()
{
    for (const Piece& piece : m_solids)
        Draw(*piece.geometry, piece.basis, piece.surface);
}

// An outline is the inside of a slightly larger copy of the mesh.
void WorldPainter::DrawOutlines()
{
    const auto grown = [](Vec3 axis, float extent) { return extent > 0 ? axis * (1 + OutlineWidth / extent) : axis; };
    glCullFace(GL_FRONT);
    for (const Piece& piece : m_solids) {
        if (piece.surface.outline.a <= 0)
            continue;
        const Basis& basis = piece.basis;
        const Color color = piece.surface.outline;
        Draw(*piece.geometry,
             {basis.origin, grown(basis.x, piece.extents.x), grown(basis.y, piece.extents.y),
              grown(basis.z, piece.extents.z)},
             {.shading = Surface::Shading::Unlit, .color = {color.r, color.g, color.b, 1}});
    }
    glCullFace(GL_BACK);
}

void WorldPainter::DrawSky(const View& view)
{
    const Lighting& lighting = Lighting::Now();
    const float spread = view.isFlat ? 0 : 1;
    m_skyProgram.Use(std::array{Widened(view.right * (spread / view.scale.x)),
                                Widened(view.up * (spread / view.scale.y)), Widened(view.forward),
                                gl::Premultiplied(lighting.fogColor), gl::Premultiplied(lighting.sky)});
    glEnable(GL_DEPTH_TEST);
    glBindVertexArray(0);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

// The stencil buffer lets each pixel be darkened once, however many meshes fall on it.
void WorldPainter::DrawShadows(const Camera& camera)
{
    constexpr float LowestSun = 0.1f;
    if (m_numbers.toSun.y < LowestSun)
        return;
    m_shadowMark = m_shadowMark % 255 + 1;
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_NOTEQUAL, m_shadowMark, 255);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    glEnable(GL_CULL_FACE);
    for (const Renderer* renderer : Running<Renderer>()) {
        const Transform* caster = renderer->transform->Parent();
        if (renderer->mesh || !caster || renderer->object->name != "shadow" || !IsOnLayerOf(camera, *renderer))
            continue;
        const Material* material = renderer->materials.empty() ? nullptr : renderer->materials[0].Get();
        const Color color = material && material->Has("_Color") ? Surface::Of(*material).color : ShadowColor;
        DrawShadowsBelow(*caster, {.shading = Surface::Shading::Unlit, .color = color});
    }
    glDisable(GL_STENCIL_TEST);
}

void WorldPainter::DrawShadowsBelow(const Transform& transform, const Surface& shade)
{
    for (const Transform* child : transform.Children())
        if (child->object->IsActive())
            DrawShadowsBelow(*child, shade);
    const Renderer* renderer = transform.object->Get<Renderer>();
    if (!renderer || !renderer->mesh || !renderer->IsRunning() || !(Surface::Of(*renderer).color.a > 0))
        return;
    const Mesh& mesh = *renderer->mesh;
    const gl::Geometry* geometry = m_assets.GeometryOf(m_isFine ? internal::FineMeshOf(mesh) : mesh);
    if (!geometry)
        return;
    const Vec3 slope = Vec3{m_numbers.toSun.x, m_numbers.toSun.y, m_numbers.toSun.z} / m_numbers.toSun.y;
    const auto flat = [&](Vec3 vector) {
        return Vec3{vector.x - slope.x * vector.y, 0, vector.z - slope.z * vector.y};
    };
    const Basis basis = Basis::Of(transform);
    Draw(*geometry, {flat(basis.origin) + Vec3{0, ShadowHeight, 0}, flat(basis.x), flat(basis.y), flat(basis.z)},
         shade);
}

// A fading figure first writes its depth alone, or its limbs would show through one another.
void WorldPainter::DrawBlended()
{
    glEnable(GL_CULL_FACE);
    glDepthMask(GL_TRUE);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    for (const Piece& piece : m_blended)
        if (piece.surface.shading == Surface::Shading::Cel)
            Draw(*piece.geometry, piece.basis, piece.surface);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glDepthMask(GL_FALSE);
    for (const Piece& piece : m_blended)
        Draw(*piece.geometry, piece.basis, piece.surface);
}

// Solids hide lines and what surrounds a figure. A spark or a ring marks a hit, so nothing may hide it.
void WorldPainter::DrawEffects(const Camera& camera, const View& view)
{
    const auto marksHit = [](const ParticleSystem& particles) {
        return particles.shape == ParticleSystem::Shape::Spark || particles.shape == ParticleSystem::Shape::Ring;
    };
    const auto addParticles = [&](bool hits) {
        for (const ParticleSystem* particles : Running<ParticleSystem>())
            if (IsOnLayerOf(camera, *particles) && marksHit(*particles) == hits)
                m_effects.Add(*particles);
    };
    glDisable(GL_CULL_FACE);

    m_effects.Begin(view);
    for (const Renderer* renderer : Running<Renderer>())
        if (renderer->kind == Renderer::Kind::Line && IsOnLayerOf(camera, *renderer))
            m_effects.AddLine(*renderer);
    addParticles(false);
    glEnable(GL_DEPTH_TEST);
    DrawEffectShapes();

    m_effects.Begin(view);
    addParticles(true);
    if (s_showsColliders)
        for (const Collider* collider : Running<Collider>())
            if (IsOnLayerOf(camera, *collider))
                m_effects.AddOutline(*collider);
    glDisable(GL_DEPTH_TEST);
    DrawEffectShapes();
}

void WorldPainter::DrawEffectShapes()
{
    if (m_effects.Vertices().empty())
        return;
    m_effectProgram.Use(m_numbers.All());
    m_effectGeometry.SetVertices(std::as_bytes(m_effects.Vertices()), GL_STREAM_DRAW);
    m_effectGeometry.Draw();
}

void ToggleColliderOutlines()
{
    constexpr Key F3 = Key(int32_t(Key::F1) + 2);
    if (Input::WentDown(F3))
        s_showsColliders = !s_showsColliders;
}
} // namespace engine
