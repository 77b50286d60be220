// The fighter's own part of a rollback. Movement, skills, animation and grab are saved beside it.
#include "app/messages/MessageDispatcher.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/hits/SkillAdditionImpact.h"
#include "battle/combat/movement/Movement.h"
#include "battle/entities/abilities/AbilityManager.h"
#include "battle/entities/actor/ModelPreset.h"
#include "battle/entities/animation/AnimationEffect.h"
#include "battle/entities/animation/AnimationEffectController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "core/scene/EngineExts.h"
#include "engine/physics/Physics.h"

template <class Visit>
static void ForEachAnimationEffect(const AnimationEffectController* controller, Visit visit)
{
    if (controller)
        for (AnimationEffect* host : controller->AnimationEffects())
            if (host)
                visit(*host);
}

static bool IsMirrored(const Transform* meshRoot)
{
    return meshRoot && meshRoot->LocalScale().x < 0;
}

void Character::CreateMemento(CharacterMemento& memento)
{
    memento = m_state;
    SaveBody(memento);
    memento.currentState = FSM ? CharacterFSMSelector::NumberOf(FSM->CurrentState) : -1;
    m_timerList.Save(memento.timers);
    memento.lookAlwaysTargetPosition = HasLookAlwaysTarget() ? LookAlwaysTarget()->position() : Vec3{};

    ForEachAnimationEffect(animEffectController, [](AnimationEffect& host) {
        host.Serialize();
        for (SkillEffectBase* effect : host.Effects())
            if (effect && effect->IsSaved())
                effect->Serialize();
    });
    if (m_state.skillAdditionImpactEffect)
        m_state.skillAdditionImpactEffect->Serialize();
    if (AbilityManager)
        AbilityManager->SerializeMemento();
}

void Character::SaveBody(CharacterMemento& memento) const
{
    memento.position = position();
    memento.rotation = rotation();
    memento.scale = transform->LocalScale();
    memento.direction = m_currentDir;
    memento.speedTweak = m_speedTweak;
    memento.boundRadius = m_boundRadius;
    memento.constraintRadius = m_constraintRadius;
    memento.trActorColliderPosition = m_trActorCollider ? m_trActorCollider->LocalPosition() : Vec3{};
    memento.trActorColliderRotation = m_trActorCollider ? m_trActorCollider->LocalRotation() : Quat{};
    memento.trActorColliderScale = m_trActorCollider ? m_trActorCollider->LocalScale() : Vec3{};
    memento.movementEnable = movement && movement->IsEnabled();
    memento.colliderEnable = m_actorCollider && m_actorCollider->IsEnabled();
    memento.componentEnable = IsEnabled();
    memento.visibleMesh = VisibleMesh();
    memento.isActiveInHierarchy = m_meshRoot && m_meshRoot->object->IsActiveInHierarchy();
    memento.modelPreset = m_instanceModelPreset ? m_instanceModelPreset->WornIndex() : -1;
    memento.isMeshMirrored = IsMirrored(m_meshRoot);
    memento.meshRootRotation = m_meshRoot ? m_meshRoot->LocalRotation() : Quat{};
}

void Character::RestoreLooks(const CharacterMemento& remember)
{
    if (m_instanceModelPreset && m_instanceModelPreset->WornIndex() != remember.modelPreset)
        ChangeModelPreset(remember.modelPreset);
    ForEachAnimationEffect(animEffectController, [](AnimationEffect& host) {
        host.DeSerialize();
        for (SkillEffectBase* effect : host.Effects()) {
            if (!effect)
                continue;
            effect->DropUndoneRun();
            if (effect->IsSaved())
                effect->DeSerialize();
        }
    });
}

void Character::SetMemento(const CharacterMemento& remember)
{
    RestoreColliders(remember);
    m_state = remember;
    MessageDispatcher::DispatchMessageToScene(entityID(), TelegramMessage::UI::UIChange_HPBar, this);
    if (FSM)
        FSM->ChangeStateEmptyProcess(CharacterFSMSelector::StateOf(remember.currentState));
    SetDirection(remember.direction);
    m_timerList.Restore(remember.timers);

    if (m_state.skillAdditionImpactEffect)
        m_state.skillAdditionImpactEffect->DeSerialize();
    if (HasLookAlwaysTarget() && SquaredLength(remember.lookAlwaysTargetPosition) >= 1e-10f)
        LookAlwaysTarget()->transform->SetPosition(remember.lookAlwaysTargetPosition);
    RestoreBody(remember);
    if (AbilityManager)
        AbilityManager->DeSerializeMemento();
}

// Runs before the state is assigned, since the present flags tell whether the tree has to be walked.
void Character::RestoreColliders(const CharacterMemento& remember)
{
    if (m_state.skillCollidersEnable != remember.skillCollidersEnable)
        SwitchColliders(remember.skillCollidersEnable, /*isIgnoreSkilCollider=*/false);
    if (m_state.bodyCollidersEnable != remember.bodyCollidersEnable)
        SwitchColliders(remember.bodyCollidersEnable, /*isIgnoreSkilCollider=*/true);
    SwitchActorCollider(remember.colliderEnable);
}

void Character::RestoreBody(const CharacterMemento& remember)
{
    transform->SetLocalScale(remember.scale);
    transform->SetRotation(remember.rotation);
    transform->SetPosition(remember.position);
    m_speedTweak = remember.speedTweak;
    m_boundRadius = remember.boundRadius;
    m_constraintRadius = remember.constraintRadius;
    if (m_trActorCollider) {
        m_trActorCollider->SetLocalPosition(remember.trActorColliderPosition);
        m_trActorCollider->SetLocalRotation(remember.trActorColliderRotation);
        m_trActorCollider->SetLocalScale(remember.trActorColliderScale);
    }
    if (IsMirrored(m_meshRoot) != remember.isMeshMirrored)
        remember.isMeshMirrored ? ChangeToInvertedMesh() : ChangeToOriginMesh();
    if (m_meshRoot)
        m_meshRoot->SetLocalRotation(remember.meshRootRotation);
    EngineExts::SafeSetEnable(movement, remember.movementEnable);

    // The mesh comes first: a hidden actor stays in the battle's list when its component is disabled.
    SetVisibleMesh(remember.visibleMesh);
    SetEnabled(remember.componentEnable);

    // The flag looks reversed, but it hides nothing. A body that was active then is inactive now, and SetHide skips
    // inactive renderers. A body that was inactive then is active now, and has its renderers switched on.
    if (m_meshRoot && m_meshRoot->object->IsActiveInHierarchy() != remember.isActiveInHierarchy)
        SetHide(remember.isActiveInHierarchy, false);
}

void Character::ReturnRingBuffer()
{
    if (animEffectController)
        animEffectController->ReturnRingBuffer();
    if (CharacterBattleController* controller = BattleController())
        controller->ReturnRingBuffer();
    if (AbilityManager)
        AbilityManager->ReturnRingBuffer();
}
