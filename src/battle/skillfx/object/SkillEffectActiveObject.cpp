#include "battle/skillfx/object/SkillEffectActiveObject.h"

#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/animation/AnimationEffect.h"
#include "core/text/StringDefine.h"
#include "engine/base/Strings.h"
#include "engine/graphics/Renderer.h"

REGISTER(SkillEffectActiveObject);

void SkillEffectActiveObject::Initialize(float animationFrame)
{
    SkillEffectBase::Initialize(animationFrame);
    ResetTargets();
}

void SkillEffectActiveObject::Release()
{
    SkillEffectBase::Release();
    m_targets.clear();
}

void SkillEffectActiveObject::ResetTargets()
{
    m_targets.clear();
    for (const std::string& name : m_targetNodeName) {
        const Transform* node = GetTargetByName(name);
        if (!node)
            continue;
        if (name != StringDefine::MeshRoot) {
            AddTarget(node->object);
            continue;
        }
        for (Renderer* renderer : node->object->FindAllBelow<Renderer>())
            if (engine::internal::LowerCase(renderer->object->name).find("shadow") == std::string::npos)
                AddTarget(renderer->object);
    }
}

void SkillEffectActiveObject::AddTarget(SceneObject* node)
{
    m_targets.push_back({.node = node, .wasActive = node->IsActive()});
}

void SkillEffectActiveObject::OnChangedPreset(Actor* owner, int32_t, int32_t)
{
    if (owner)
        RefreshTargets(owner->entityID());
}

void SkillEffectActiveObject::RefreshTargets(int64_t entityID)
{
    if (!Owner() || Owner()->entityID() != entityID)
        return;

    // The former body may be put on again.
    if (!m_isKeepState)
        EndEffectImpl();
    ResetTargets();
}

void SkillEffectActiveObject::Switch(const Target& target, bool active) const
{
    if (!target.node)
        return;
    target.node->SetActive(active);
    if (Renderer* renderer = m_isApplyRenderer ? target.node->Get<Renderer>() : nullptr)
        renderer->SetEnabled(active);
}

void SkillEffectActiveObject::Reset()
{
    SkillEffectBase::Reset();
    IsSwitched() = false;
}

void SkillEffectActiveObject::Apply()
{
    // A rollback that takes this cast back leads to what an earlier one has left for good.
    if (m_isKeepState && !IsSwitched())
        for (Target& target : m_targets)
            target.wasActive = target.node && target.node->IsActive();
    IsSwitched() = true;
    for (const Target& target : m_targets)
        Switch(target, m_isActive);
}

void SkillEffectActiveObject::EndEffectImpl()
{
    if (std::exchange(IsSwitched(), false))
        for (const Target& target : m_targets)
            Switch(target, target.wasActive);
}

void SkillEffectActiveObject::UpdateEffect()
{
    if (m_isApplyUpdate)
        Apply();
}

bool SkillEffectActiveObject::HasAnimationMovedOn() const
{
    if (!Owner() || (!animationEffect() && !GetSkill()))
        return true;
    const AnimationState state = animationEffect() ? animationEffect()->m_playback.state : GetSkill()->state();
    return Owner()->animationDriver->GetAnimationNormalizedTime(state) < 0;
}

void SkillEffectActiveObject::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (!m_isKeepState && (!m_endEffectChangeAnimation || HasAnimationMovedOn()))
        EndEffectImpl();
}

void SkillEffectActiveObject::EndEffectEmpty()
{
    SkillEffectBase::EndEffectEmpty();
    EndEffectImpl();
}

// A rollback may lead to before the nodes were switched or switched back.
void SkillEffectActiveObject::DeSerialize()
{
    const bool wasSwitched = IsSwitched();
    SkillEffectBase::DeSerialize();
    const bool isSwitched = std::exchange(IsSwitched(), wasSwitched);
    if (isSwitched && !wasSwitched)
        Apply();
    else if (!isSwitched)
        EndEffectImpl();
}

void SkillEffectActiveObject::SetLayer(int32_t layer)
{
    // Targets may lie below each other, so all layers are noted before any changes.
    for (Target& target : m_targets)
        if (target.node)
            target.layer = target.node->layer;
    for (const Target& target : m_targets)
        if (target.node)
            target.node->SetLayerBelow(layer);
}

void SkillEffectActiveObject::RestoreLayer()
{
    for (const Target& target : m_targets)
        if (target.node && target.layer)
            target.node->SetLayerBelow(*target.layer);
}
