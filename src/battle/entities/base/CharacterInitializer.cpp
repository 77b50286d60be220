#include "battle/entities/base/CharacterInitializer.h"

#include "app/ui/UIManager.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/movement/AIMoveController.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/fighter/StandingStates.h"
#include "battle/entities/traits/ActorTraits.h"
#include "battle/entities/traits/CharacterOnDamageBase.h"
#include "battle/entities/traits/CharacterOnHitBase.h"
#include "battle/entities/traits/HudTraits.h"
#include "battle/ui/input/ExternalInputAdapters.h"
#include "battle/ui/input/InputControllerIKS.h"
#include "battle/ui/input/UIJoystick.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "core/ids/core.h"
#include "core/ids/fighters.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/scene/ToolsModels.h"
#include "core/text/StringDefine.h"
#include "data/model/fighters/BattleStats.h"
#include "engine/physics/Physics.h"

static Character& FighterToBuild(BaseEntity* entity)
{
    return dynamic_cast<Character&>(*entity);
}

// A fighter without an animation controller gets one, so that its states need not ask whether there is one.
void CharacterInitializer::SetAnimation(BaseEntity* entity)
{
    Character& fighter = FighterToBuild(entity);
    fighter.AnimationController = fighter.object->GetOrAdd<CharacterAnimationController>();
    SetDriver(fighter);
    fighter.AnimationController->Initialize();
}

void CharacterInitializer::SetRenderer(BaseEntity* entity)
{
    InitializeRenderer(dynamic_cast<Character*>(entity));
}

void CharacterInitializer::InitializeRenderer(Actor* actor)
{
    if (!actor)
        return;
    CollectRenderers(*actor);
    actor->materials.SetDefaultRimLightData();
    RememberMaterials(*actor);
}

void CharacterInitializer_Default::SetStat(BaseEntity* entity)
{
    Character& fighter = FighterToBuild(entity);
    if (const BattleStats* stats = fighter.Stats())
        fighter.SetOwnBattlePower(Fixed64(stats->GetFloat(BattleStat::TotalPower, GetStatType::Both)));
    fighter.SetSpeedTweak(1);
    fighter.SetDamagedDelay(0.2f);
    if (!fighter.movement)
        return;
    fighter.movement->SetSpeed(fighter.RunSpeed());
    fighter.movement->SetMass(fighter.m_mass);
    fighter.movement->SetForceDrag(fighter.m_drag);
}

void CharacterInitializer_Default::SetPelvis(BaseEntity* entity)
{
    SetBones(ActorOf(entity), Ombrine::Tools::FindBone(ZoomCamera_Bone::Head, entity->transform));
}

void CharacterInitializer_Default::SetCollider(BaseEntity* entity)
{
    const Ref<Collider> collider = entity->object->FindBelow<Collider>(Which::All);
    if (const auto* capsule = dynamic_cast<const CapsuleCollider*>(collider.Get())) {
        entity->SetBoundRadius(capsule->radius);
        entity->boundHeight = capsule->height;
    } else if (collider) {
        const Vec3 extents = collider->WorldBounds().extents;
        entity->SetBoundRadius(std::max(extents.x, 0.0f));
        entity->boundHeight = std::max(extents.y * 2, 0.0f);
    }
    entity->bounds = {};
}

void CharacterInitializer_Default::SetAnimation(BaseEntity* entity)
{
    CharacterInitializer::SetAnimation(entity);
    FighterToBuild(entity).AnimationController->InitializeAICharacterController();
}

CharacterBattleController& CharacterInitializer_Default::AddFighterBattle(Actor& actor)
{
    auto* battle = actor.AddBattleController<CharacterBattleController>();
    battle->Initialize(&actor);
    return *battle;
}

void CharacterInitializer_Default::SetBattle(BaseEntity* entity)
{
    Actor& actor = ActorOf(entity);
    AddFighterBattle(actor).InitializeSkills();
    actor.CreateCatchActor();
}

void CharacterInitializer_Default::SetTimer(BaseEntity* entity)
{
    Actor& actor = ActorOf(entity);
    AddTimers(actor);
    actor.AddTimer(TimerType::Roll);
    if (actor.battle)
        actor.battle->InitTimer(entity);
}

void CharacterInitializer_Default::SetTraits(BaseEntity* entity)
{
    auto& traits = entity->traits();
    traits.Add<UIUpdateHpBar>();
    traits.Add<CharacterOnHitBase>();
    traits.Add<CharacterOnDamageBase>();
    traits.Add<ActorOnHitColor>();
    traits.Add<ActorDirectionChange>();
    traits.Add<ActorPresetChange>();
}

void CharacterInitializer_My::SetTag(BaseEntity* entity)
{
    entity->object->tag = "Player";
}

void CharacterInitializer_My::SetMovement(BaseEntity* entity)
{
    Actor& actor = ActorOf(entity);
    auto* movement = actor.ChangeMovement<AIMoveController>();
    SetSteeringValue(*movement, actor);
    movement->m_gravityWeightTest = true;
    movement->SetGravityWeightValue(actor.gravityWeightValue);
    movement->m_reduceDragFromAirborne = actor.reduceDragFromAirborne;
    movement->SetAgentValue(&actor);
    actor.SetAIMoveFixedAxisZ();
}

void CharacterInitializer_My::SetInputController(BaseEntity* entity)
{
    auto* input = ActorOf(entity).AddInputController<InputController>();
    if (UIManager::IsInstantiated())
        if (const auto pad = UIManager::Instance->FindComponent<UIView_Controller>(eUIType::V_Controller_canvas))
            input->SetControllerUI(pad->object->FindBelow<UIJoystick>(Which::All), pad);
    input->SetExternalInput(std::make_unique<ExternalInputKeyboardAndJoystick>());
}

void CharacterInitializer_My::SetFSM(BaseEntity* entity)
{
    Character& fighter = FighterToBuild(entity);
    fighter.FSM = std::make_unique<StateMachine<Character>>(fighter);
    fighter.FSM->Initialize(PlayableCharacterIdle::Instance(), PlayableCharacterGlobal::Instance());
}

void CharacterInitializer_My::SetEnemyLayers(BaseEntity* entity)
{
    ActorOf(entity).SetEnemyLayers(LayersOf({StringDefine::Layer_Monster_Normal, StringDefine::Layer_Monster_Elite,
                                             StringDefine::Layer_Monster_SubBoss, StringDefine::Layer_Monster_MainBoss,
                                             StringDefine::Layer_Monster_RaidBoss, StringDefine::Layer_Monster_BossMode,
                                             StringDefine::Layer_Character, StringDefine::Layer_Obstacle}));
}

void CharacterInitializer_My::SetTraits(BaseEntity* entity)
{
    CharacterInitializer_Default::SetTraits(entity);
    auto& traits = entity->traits();
    traits.Add<UIUpdateSkillCooltime>();
    traits.Add<UIUpdateSkillGauge>();
    traits.Add<UIUpdateDamageText>();
    traits.Add<ActorShakeCamera>();
    traits.Add<ActorZoomCamera>();
    traits.Add<ActorFreezeState>();
}

void CharacterInitializer_My_Duel_IKS::SetInputController(BaseEntity* entity)
{
    ActorOf(entity).AddInputController<InputControllerIKS>();
}

void CharacterInitializer_My_Duel_IKS::SetAnimation(BaseEntity* entity)
{
    CharacterInitializer_Default::SetAnimation(entity);
    Character& fighter = FighterToBuild(entity);
    fighter.IsInputKeySyncCharacter = true;
    if (fighter.AnimationController->InitializeManually())
        fighter.AnimationController->IsManuallyController = true;
    fighter.AnimationController->EnableAniamtor(false);
}

void CharacterInitializer_Remote_IKS::SetTag(BaseEntity* entity)
{
    entity->object->tag = "OtherPlayer";
}

// A remote fighter acts on received frames only, so it needs no device.
void CharacterInitializer_Remote_IKS::SetInputController(BaseEntity* entity)
{
    ActorOf(entity).AddInputController<InputControllerIKS>()->InitializeRemote();
}

void CharacterInitializer_Preview::SetBattle(BaseEntity* entity)
{
    CharacterInitializer_Default::SetBattle(entity);
    for (Skill* skill : ActorOf(entity).battle->skillList()) {
        if (!skill)
            continue;
        skill->usingRagePoint = [](Fixed64) {};
        skill->checkRagePoint = [](Fixed64) { return true; };
    }
}

void CharacterInitializer_Preview::SetAnimation(BaseEntity* entity)
{
    CharacterInitializer_Default::SetAnimation(entity);
    if (Animator* animator = FighterToBuild(entity).AnimationController->animator())
        animator->SetEnabled(false);
}

void CharacterInitializer_Preview_Enemy::SetTag(BaseEntity* entity)
{
    entity->object->layer = static_cast<int32_t>(GameDefine_Layer::Character);
    entity->object->tag = "OtherPlayer";
}
