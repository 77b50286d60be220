#include "engine/graphics/Renderer.h"

#include "engine/base/Systems.h"
#include "engine/graphics/GraphicsInternal.h"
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

namespace {
constexpr float Turn = 2 * 3.14159265f;

// Seen from outside, the corners of a triangle go clockwise.
struct Shape {
    std::vector<Vec3> vertices, normals;
    std::vector<Vec2> uv;
    std::vector<int32_t> triangles;

    int32_t Add(Vec3 vertex, Vec3 normal, Vec2 place)
    {
        vertices.push_back(vertex), normals.push_back(normal), uv.push_back(place);
        return int32_t(vertices.size()) - 1;
    }

    void AddQuad(Vec3 middle, Vec3 right, Vec3 up)
    {
        const Vec3 normal = Normalize(Cross(up, right));
        const int32_t first = Add(middle - right - up, normal, {0, 0});
        Add(middle - right + up, normal, {0, 1});
        Add(middle + right + up, normal, {1, 1});
        Add(middle + right - up, normal, {1, 0});
        triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
};

Shape MakeBox()
{
    constexpr float h = 0.5f;
    Shape box;
    box.AddQuad({0, 0, -h}, {h, 0, 0}, {0, h, 0});
    box.AddQuad({0, 0, h}, {-h, 0, 0}, {0, h, 0});
    box.AddQuad({-h, 0, 0}, {0, 0, -h}, {0, h, 0});
    box.AddQuad({h, 0, 0}, {0, 0, h}, {0, h, 0});
    box.AddQuad({0, h, 0}, {h, 0, 0}, {0, 0, h});
    box.AddQuad({0, -h, 0}, {h, 0, 0}, {0, 0, -h});
    return box;
}

// Seen from both sides.
Shape MakePlane()
{
    Shape plane;
    plane.AddQuad({}, {0.5f, 0, 0}, {0, 0, 0.5f});
    plane.AddQuad({}, {0.5f, 0, 0}, {0, 0, -0.5f});
    return plane;
}

// A ball, cut in the middle and drawn apart by `length`.
Shape MakeRound(float length)
{
    constexpr int32_t Around = 12, Rings = 8;
    Shape round;
    for (int32_t ring = 0; ring <= Rings + 1; ++ring) { // the middle one twice
        const bool isTop = ring > Rings / 2;
        const float angle = (isTop ? ring - 1 : ring) * (Turn / 2 / Rings) - Turn / 4;
        for (int32_t i = 0; i <= Around; ++i) {
            const Vec3 out{Cos(angle) * Cos(i * Turn / Around), Sin(angle), Cos(angle) * Sin(i * Turn / Around)};
            const Vec3 middle{0, (isTop ? length : -length) / 2, 0};
            const int32_t here = round.Add(middle + out * 0.5f, out, {float(i) / Around, float(ring) / (Rings + 1)});
            if (ring == 0 || i == 0)
                continue;
            const int32_t below = here - Around - 1;
            round.triangles.insert(round.triangles.end(), {below - 1, here - 1, here, below - 1, here, below});
        }
    }
    return round;
}

Mesh* MakeMesh(std::string_view name)
{
    Shape shape = name == "Box" ? MakeBox() : name == "Plane" ? MakePlane() : MakeRound(name == "Capsule" ? 1 : 0);
    Mesh* mesh = Mesh::Create(std::string(name));
    mesh->vertices = std::move(shape.vertices);
    mesh->normals = std::move(shape.normals);
    mesh->uv = std::move(shape.uv);
    mesh->triangles = std::move(shape.triangles);
    mesh->bounds = {{}, {0.5f, name == "Plane" ? 0 : name == "Capsule" ? 1 : 0.5f, 0.5f}};
    return mesh;
}
} // namespace

Mesh* internal::BuiltInMesh(std::string_view name)
{
    constexpr std::array<std::string_view, 4> names{"Box", "Ball", "Capsule", "Plane"};
    static std::array<Ref<Mesh>, names.size()> meshes;
    const size_t index = std::find(names.begin(), names.end(), name) - names.begin();
    if (index == names.size())
        return nullptr;
    if (!meshes[index])
        meshes[index] = MakeMesh(name);
    return meshes[index];
}

// --- Renderers ---
Material* Renderer::Own(size_t index)
{
    if (index >= materials.size() || !materials[index])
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

void Renderer::OnDestroyed()
{
    for (const Ref<Material>& material : materials)
        if (material && material->m_owner == this)
            Destroy(material);
}

// --- Particles ---
void ParticleSystem::Play(bool withChildren)
{
    if (withChildren) {
        for (Ref<ParticleSystem> each : object->FindAllBelow<ParticleSystem>())
            each->Play(false);
        return;
    }
    if (!IsRunning())
        return;
    m_time = 0;
    m_isPlaying = true;
    m_isByHand = false;
}

void ParticleSystem::Stop(bool withChildren)
{
    m_isPlaying = false;
    if (!withChildren)
        return;
    for (Ref<ParticleSystem> each : object->FindAllBelow<ParticleSystem>(Which::All))
        each->m_isPlaying = false;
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

} // namespace engine
