#include "battle/entities/actor/ActorMirror.h"

#include "battle/combat/movement/Movement.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/visuals/TextureVariation.h"
#include "core/ids/battle.h"
#include "engine/graphics/Renderer.h"

static bool IsSideways(Movement_Direction dir)
{
    return dir == Movement_Direction::Left || dir == Movement_Direction::Right;
}

void ActorMirror::CreateInvertedMesh()
{
    ReleaseMeshes();
    for (Renderer* renderer : m_actor.object->FindAllBelow<Renderer>(Which::All)) {
        if (renderer->kind != Renderer::Kind::Skinned)
            continue;
        m_meshRenderers.push_back(renderer);
        m_meshes.push_back(renderer->mesh);
        m_invertedMeshes.push_back(renderer->mesh ? renderer->mesh->Copy() : nullptr);
    }
    m_canMirror = true;
}

void ActorMirror::ReleaseMeshes()
{
    ShowMeshes(m_meshes);
    for (Mesh* mesh : m_invertedMeshes)
        Destroy(mesh);
    m_meshRenderers.clear();
    m_meshes.clear();
    m_invertedMeshes.clear();
    m_canMirror = false;
}

void ActorMirror::ShowMeshes(std::span<const Ref<Mesh>> meshes)
{
    for (size_t index = 0; index < meshes.size(); ++index)
        if (m_meshRenderers[index])
            m_meshRenderers[index]->mesh = meshes[index];
}

void ActorMirror::ChangeToInvertedMesh()
{
    if (!m_canMirror || !m_actor.m_meshRoot)
        return;
    m_actor.m_meshRoot->SetLocalRotation(m_actor.GetRootRotationInvert());
    m_actor.m_meshRoot->SetLocalScale(Movement::ScaleInvert);
    ShowMeshes(m_invertedMeshes);
}

void ActorMirror::ChangeToOriginMesh()
{
    if (!m_canMirror || !m_actor.m_meshRoot)
        return;
    m_actor.m_meshRoot->SetLocalRotation(m_actor.GetRootRotation());
    m_actor.m_meshRoot->SetLocalScale({1, 1, 1});
    ShowMeshes(m_meshes);
}

bool ActorMirror::Face(Movement_Direction dir, Movement_Direction mirroredDir)
{
    if (!IsSideways(dir))
        return false;
    if (dir == mirroredDir)
        ChangeToInvertedMesh();
    else
        ChangeToOriginMesh();
    return true;
}

void ActorMirror::InitTextureInverter()
{
    if (auto inverters = m_actor.object->FindAllBelow<TextureInverter>(); !inverters.empty())
        m_textureInverterList = std::move(inverters);
}

static void SetDiffuseByFacing(Renderer& renderer, Movement_Direction dir, Texture* right, Texture* left)
{
    if (Material* material = IsSideways(dir) ? renderer.Own() : nullptr)
        material->textures["_Diffuse"] = dir == Movement_Direction::Right ? right : left;
}

void ActorMirror::ApplyTextureInverter(Movement_Direction dir)
{
    if (m_textureInverterList.empty())
        return;
    for (Renderer* renderer : m_actor.materials.m_renderers) {
        const auto found = std::ranges::find_if(m_textureInverterList, [&](const TextureInverter* inverter) {
            return renderer && inverter && inverter->m_target == renderer->object->name;
        });
        if (found != m_textureInverterList.end())
            SetDiffuseByFacing(*renderer, dir, (*found)->m_defaultTexture, (*found)->m_inverseTexture);
    }
}

void ActorMirror::SetInverseMaterial(Movement_Direction dir)
{
    if (!m_inverseTextureVariation || m_inverseTextureVariation->textureList.size() < 2)
        return;
    const auto& textures = m_inverseTextureVariation->textureList;
    for (Renderer* renderer : m_actor.materials.m_renderers)
        if (renderer)
            SetDiffuseByFacing(*renderer, dir, textures[0], textures[1]);
}

void ActorMirror::InitializeInverseTextureVariation(SceneObject* holder)
{
    if (holder)
        m_inverseTextureVariation = holder->Get<TextureVariation>();
}
