#include "battle/combat/hits/HitBoxManager.h"

#include "app/scenes/LoadManager.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "core/ids/scenes.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/physics/Physics.h"

#include <numbers>

REGISTER(HitBoxManager);

namespace {
// The first and the last meridian coincide, and the equator's row is there once for each half.
constexpr int32_t CapsuleMeridians = 25;
constexpr int32_t CapsuleRows = 26;

void AddCapsuleVertices(Mesh& mesh, float height, float radius)
{
    constexpr float degree = std::numbers::pi_v<float> / 180;
    const float halfCylinder = std::max(0.0f, (height - 2 * radius) / 2);
    for (int32_t row = 0; row < CapsuleRows; ++row) {
        const bool isUpper = row < CapsuleRows / 2;
        const float latitude = (isUpper ? row : row - 1) * 7.5f * degree;
        for (int32_t meridian = 0; meridian < CapsuleMeridians; ++meridian) {
            const float angle = meridian * 15 * degree;
            const Vec3 normal{Sin(angle) * Sin(latitude), Cos(latitude), Sin(latitude) * Cos(angle)};
            const Vec3 vertex = normal * radius + Vec3{0, isUpper ? halfCylinder : -halfCylinder, 0};
            mesh.vertices.push_back(vertex);
            mesh.normals.push_back(normal);
            mesh.uv.push_back({1 - meridian / 24.0f, height > 0 ? (height / 2 + vertex.y) / height : 0});
        }
    }
    mesh.bounds = {{}, {radius, radius + halfCylinder, radius}};
}

void AddCapsuleTriangles(Mesh& mesh)
{
    for (int32_t row = 0; row + 1 < CapsuleRows; ++row) {
        for (int32_t meridian = 0; meridian + 1 < CapsuleMeridians; ++meridian) {
            const int32_t corner = row * CapsuleMeridians + meridian;
            const int32_t below = corner + CapsuleMeridians;
            mesh.triangles.insert(mesh.triangles.end(), {corner, below, below + 1, corner + 1, corner, below + 1});
        }
    }
}
} // namespace

void HitBoxManager::Release(bool destroy)
{
    if (destroy)
        for (const auto* views : {&m_capsuleDics, &m_cubeDics})
            for (const auto& [entityID, view] : *views)
                Destroy(view);
    m_capsuleDics.clear();
    m_cubeDics.clear();
    m_cubeFrames.clear();
}

// --- Nothing calls these yet ---

void HitBoxManager::LoadAssets()
{
    LoadManager::Instance()->AddLoadAsset(LoadAssetType::Object, CUBE_PATH);
    LoadManager::Instance()->AddLoadAsset(LoadAssetType::Object, CAPSULE_PATH);
}

SceneObject* HitBoxManager::GetCube(int64_t entityID)
{
    Ref<SceneObject>& cube = m_cubeDics[entityID];
    if (!cube)
        cube = CreateCube(entityID);
    return cube;
}

SceneObject* HitBoxManager::GetCapsule(Actor* actor)
{
    if (!actor)
        return nullptr;
    Ref<SceneObject>& capsule = m_capsuleDics[actor->entityID()];
    if (!capsule)
        capsule = CreateCapsule(*actor);
    return capsule;
}

Color HitBoxManager::GetColor(int64_t entityID) const
{
    const Character* mine =
        InGameManager::IsInstantiated() ? InGameManager::Instance()->currentControlCharacter() : nullptr;
    return mine && mine->entityID() == entityID ? DefaultColor : EnemyColor;
}

SceneObject* HitBoxManager::CreateView(std::string_view path, int64_t entityID) const
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    SceneObject* view = Instantiate(assets ? assets->GetAsset(path) : nullptr);
    if (!view)
        return nullptr;
    view->transform->SetLocalPosition({});
    view->SetActive(false);
    Renderer* renderer = view->Get<Renderer>();
    if (Material* material = renderer ? renderer->Own() : nullptr) {
        const Color color = GetColor(entityID);
        material->Set("_MainColor", Vec4{color.r, color.g, color.b, color.a});
    }
    return view;
}

SceneObject* HitBoxManager::CreateCube(int64_t entityID) const
{
    return CreateView(CUBE_PATH, entityID);
}

SceneObject* HitBoxManager::CreateCapsule(Actor& actor) const
{
    const auto* body = dynamic_cast<CapsuleCollider*>(actor.ActorCollider());
    SceneObject* view = body ? CreateView(CAPSULE_PATH, actor.entityID()) : nullptr;
    if (!view)
        return nullptr;
    Destroy(view->Get<CapsuleCollider>());
    GenerateCapsuleMesh(view, body->height, body->radius);
    view->transform->SetParent(body->transform, Keep::Local);
    return view;
}

void HitBoxManager::GenerateCapsuleMesh(SceneObject* view, float height, float radius)
{
    // The template's own mesh is shared, and stays as it is.
    constexpr const char* name = "ProceduralCapsule";
    Renderer* renderer = view->GetOrAdd<Renderer>();
    if (!renderer->mesh || renderer->mesh->name != name)
        renderer->mesh = Mesh::Create(name);

    Mesh& mesh = *renderer->mesh;
    mesh.vertices.clear();
    mesh.normals.clear();
    mesh.uv.clear();
    mesh.triangles.clear();
    AddCapsuleVertices(mesh, height, radius);
    AddCapsuleTriangles(mesh);
}
