// The actor's meshes: wearing a model preset, mirroring, and the textures that depend on the facing.
#include "battle/combat/movement/Movement.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/actor/ModelPreset.h"
#include "battle/entities/base/CharacterInitializer.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/traits/Traits.h"
#include "battle/entities/visuals/TextureVariation.h"
#include "core/ids/battle.h"
#include "core/ids/scenes.h"
#include "core/scene/ForEachBelow.h"
#include "core/scene/ToolsModels.h"
#include "core/time/SyncClock.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/Renderer.h"
#include "engine/physics/Physics.h"

static constexpr auto BodyLayer = static_cast<int32_t>(GameDefine_Layer::Character);

int32_t Actor::GetModelPresetIndex() const
{
    return m_instanceModelPreset ? m_instanceModelPreset->CurrentModelPresetIndex : -1;
}

void Actor::ChangeModelPreset(int32_t presetIndex)
{
    ModelPreset* presets = object->FindBelow<ModelPreset>(Which::All);
    if (!presets || presetIndex >= std::ssize(presets->m_presets))
        return;
    const int32_t previous = GetModelPresetIndex();
    presets->ApplyPreset(presetIndex);
    ResetAnimationDriver(nullptr, {});
    if (const ModelPreset::Preset* preset = presets->GetPreset(presetIndex)) {
        NodeEffectInitialize(preset->m_nodeEffectListIndex);
        InitializeTextureVariation(preset->m_textureVariationInfo);
    }
    CharacterInitializer::InitializeRenderer(this);
    for (IPresetChange* trait : traits().WithInterface<IPresetChange>())
        trait->PresetChange(this, previous, GetModelPresetIndex());
}

// A rollback may bring a body back, and a projectile may hang on its bones. So no round destroys one.
static void TakeOff(SceneObject& body)
{
    if (SyncClock::current->m_enableSync)
        return body.SetActive(false);
    body.transform->SetParent(nullptr);
    Destroy(&body);
}

// Returns a body that was taken off before, as if it were new, or null.
static SceneObject* PutOnAgain(const Transform& meshRoot, std::string_view name)
{
    const Transform* body = SyncClock::current->m_enableSync ? meshRoot.Find(name) : nullptr;
    if (!body)
        return nullptr;
    body->object->SetActive(true);
    if (Animator* animator = body->object->Get<Animator>()) {
        animator->now.speed = 1;
        animator->Rebind();
    }
    return body->object;
}

void Actor::SetMesh(SceneObject* mesh)
{
    if (!mesh)
        return;
    if (m_meshMain)
        TakeOff(*m_meshMain.Get());
    m_meshMain = m_meshRoot ? PutOnAgain(*m_meshRoot.Get(), mesh->name) : nullptr;
    if (!m_meshMain)
        m_meshMain = Instantiate(mesh, m_meshRoot);
    m_meshMain->name = mesh->name;
    m_meshMain->transform->ResetLocal();
    m_meshMain->transform->SetSiblingIndex(0);

    m_trBip001 = Ombrine::Tools::FindChild(m_meshMain->transform, "Bip001");
    if (m_trBip001)
        AttachCapsule();
    materials.CollectRenderer();
    SetRendererLayer(BodyLayer);
}

void Actor::AttachCapsule()
{
    if (!m_actorCollider)
        InitializeCollider();
    if (!m_trActorCollider)
        return;
    m_trActorCollider->SetParent(m_meshRoot);
    RefreshColliderPosition();
    m_trActorCollider->object->layer = object->layer;
}

SceneObject* Actor::AddMesh(SceneObject* mesh, AnimatorController* controller, AnimationState animationState,
                            AnimationClip* clip, AnimationClip* idleBattle)
{
    SceneObject* added = Instantiate(mesh, m_meshRoot);
    if (!added)
        return nullptr;
    m_addPresetList.push_back(added);
    added->transform->ResetLocal();

    if (Animator* animator = added->Get<Animator>()) {
        if (controller) {
            animator->SetController(controller);
            animator->mode = Animator::Mode::FixedStep;
        }
        if (idleBattle)
            animator->SetClip("Idle_Battle", idleBattle);
        if (clip)
            animator->SetClip(NameOf(animationState), clip);
        animator->Play(NameOf(animationState));
        animator->Update(0);
    }
    materials.CollectRenderer();
    SetRendererLayer(BodyLayer);
    return added;
}

void Actor::CreateInvertedMesh()
{
    DestroyInvertedMeshes();
    for (Renderer* renderer : object->FindAllBelow<Renderer>(Which::All)) {
        if (renderer->kind != Renderer::Kind::Skinned)
            continue;
        m_meshRenderers.push_back(renderer);
        m_meshes.push_back(renderer->mesh);
        m_invertedMeshes.push_back(renderer->mesh ? renderer->mesh->Copy() : nullptr);
    }
    m_canMirror = true;
}

// The renderers get their own meshes back first.
void Actor::DestroyInvertedMeshes()
{
    ShowMeshes(m_meshes);
    for (Mesh* mesh : m_invertedMeshes)
        Destroy(mesh);
    m_meshRenderers.clear();
    m_meshes.clear();
    m_invertedMeshes.clear();
    m_canMirror = false;
}

void Actor::ShowMeshes(std::span<const Ref<Mesh>> meshes)
{
    for (size_t index = 0; index < meshes.size(); ++index)
        if (m_meshRenderers[index])
            m_meshRenderers[index]->mesh = meshes[index];
}

void Actor::ChangeToInvertedMesh()
{
    if (!m_canMirror || !m_meshRoot)
        return;
    m_meshRoot->SetLocalRotation(GetRootRotationInvert());
    m_meshRoot->SetLocalScale(Movement::ScaleInvert);
    ShowMeshes(m_invertedMeshes);
}

void Actor::ChangeToOriginMesh()
{
    if (!m_canMirror || !m_meshRoot)
        return;
    m_meshRoot->SetLocalRotation(GetRootRotation());
    m_meshRoot->SetLocalScale({1, 1, 1});
    ShowMeshes(m_meshes);
}

Quat Actor::GetRootRotation() const
{
    return movement ? movement->GetRootRotation() : Movement::RootRotationSlope;
}

Quat Actor::GetRootRotationInvert() const
{
    return movement ? movement->GetRootRotationInvert() : Movement::RootRotationSlopeInvert;
}

void Actor::InitTextureInverter()
{
    if (auto inverters = object->FindAllBelow<TextureInverter>(); !inverters.empty())
        m_textureInverterList = std::move(inverters);
}

static void SetDiffuseByFacing(Renderer& renderer, Movement_Direction dir, Texture* right, Texture* left)
{
    const bool isSideways = dir == Movement_Direction::Right || dir == Movement_Direction::Left;
    if (Material* material = isSideways ? renderer.Own() : nullptr)
        material->textures["_Diffuse"] = dir == Movement_Direction::Right ? right : left;
}

void Actor::ApplyTextureInverter(Movement_Direction dir)
{
    if (m_textureInverterList.empty())
        return;
    for (Renderer* renderer : materials.m_renderers) {
        const auto found = std::ranges::find_if(m_textureInverterList, [&](const TextureInverter* inverter) {
            return renderer && inverter && inverter->m_target == renderer->object->name;
        });
        if (found != m_textureInverterList.end())
            SetDiffuseByFacing(*renderer, dir, (*found)->m_defaultTexture, (*found)->m_inverseTexture);
    }
}

void Actor::SetInverseMaterial(Movement_Direction dir)
{
    if (!m_inverseTextureVariation || m_inverseTextureVariation->textureList.size() < 2)
        return;
    const auto& textures = m_inverseTextureVariation->textureList;
    for (Renderer* renderer : materials.m_renderers)
        if (renderer)
            SetDiffuseByFacing(*renderer, dir, textures[0], textures[1]);
}

void Actor::InitializeTextureVariation(SceneObject* holder)
{
    if (holder)
        m_textureVariation = holder->Get<TextureVariation>();
}

void Actor::InitializeInverseTextureVariation(SceneObject* holder)
{
    if (holder)
        m_inverseTextureVariation = holder->Get<TextureVariation>();
}

Texture* Actor::GetTextureVariation(int32_t index) const
{
    if (!m_textureVariation || index < 0 || index >= std::ssize(m_textureVariation->textureList))
        return nullptr;
    return m_textureVariation->textureList[index];
}

void Actor::SetRendererLayer(int32_t layer)
{
    if (m_trBip001)
        m_trBip001->object->layer = layer;
    ForEachBelow<Renderer>(materials.Body(), [layer](Renderer& renderer) {
        renderer.object->layer = layer;
        renderer.receivesShadows = false;
        renderer.castsShadows = false;
    });
    for (Pet* pet : m_petList)
        if (pet)
            pet->SetRendererLayer(layer);
}
