// The actor's meshes: wearing a model preset, with its textures.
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
#include "core/text/StringDefine.h"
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

    m_trBip001 = Ombrine::Tools::FindChild(m_meshMain->transform, StringDefine::Bip001);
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

Quat Actor::GetRootRotation() const
{
    return movement ? movement->GetRootRotation() : Movement::RootRotationSlope;
}

Quat Actor::GetRootRotationInvert() const
{
    return movement ? movement->GetRootRotationInvert() : Movement::RootRotationSlopeInvert;
}

void Actor::InitializeTextureVariation(SceneObject* holder)
{
    if (holder)
        m_textureVariation = holder->Get<TextureVariation>();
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

// --- Nothing calls these yet ---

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
            animator->SetClip(StringDefine::IdleBattle, idleBattle);
        if (clip)
            animator->SetClip(NameOf(animationState), clip);
        animator->Play(NameOf(animationState));
        animator->Update(0);
    }
    materials.CollectRenderer();
    SetRendererLayer(BodyLayer);
    return added;
}
