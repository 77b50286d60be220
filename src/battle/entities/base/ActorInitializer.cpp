#include "battle/entities/base/ActorInitializer.h"

#include "battle/combat/movement/Movement.h"
#include "battle/combat/movement/SteeringBehavior.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/animation/AnimationEffectController.h"
#include "core/ids/core.h"
#include "core/scene/ToolsModels.h"
#include "core/text/StringDefine.h"
#include "engine/audio/Audio.h"
#include "engine/graphics/Renderer.h"
#include "engine/physics/Physics.h"

Actor& ActorInitializer::ActorOf(BaseEntity* entity)
{
    return dynamic_cast<Actor&>(*entity);
}

void ActorInitializer::SetAudio(BaseEntity* entity)
{
    Actor& actor = ActorOf(entity);
    actor.voices.audioSource = actor.object->Get<AudioSource>();
    if (actor.voices.audioSource)
        actor.voices.audioSource->playOnEnable = false;
    actor.voices.SetHitSound();
}

void ActorInitializer::SetAnimationEffectController(BaseEntity* entity)
{
    Actor& actor = ActorOf(entity);
    actor.AddAnimationEffectController<AnimationEffectController>()->Initialize(actor.animationDriver);
    actor.InitializeRoll();

    // The first question makes the list of references, which a step of the fight must not.
    actor.RefersTo(nullptr);
}

void ActorInitializer::SetSteeringValue(Movement& movement, Actor& actor)
{
    const AI::SteeringValues values = AI::SteeringValues::OfFighters();
    movement.SetSteering(std::make_unique<AI::SteeringBehavior>(&actor, values, values.forceTweak * 1.5f));
    movement.SetWallLayer(LayersOf({StringDefine::Layer_Wall, StringDefine::Layer_Obstacle}));
}

// Returns the bone that carries the clips' root motion.
static Transform* FindRootBone(Transform* body)
{
    if (Transform* translate = Ombrine::Tools::FindChild(body, StringDefine::ActorTranslate))
        return translate;
    const Transform* skeleton = Ombrine::Tools::FindChild(body, StringDefine::Bip001);
    return skeleton ? skeleton->Parent() : body;
}

void ActorInitializer::SetBones(Actor& actor, Transform* head)
{
    Transform* pelvis = Ombrine::Tools::FindChild(actor.transform, "Bip001 Pelvis");
    actor.pelvis = pelvis ? pelvis : actor.transform.Get();
    actor.biped = FindRootBone(actor.transform);
    actor.HeadNode = head;
    actor.HeadHeight = head ? head->Position().y - actor.position().y : 0;
    actor.NameNode = Ombrine::Tools::FindBone(ZoomCamera_Bone::Name, actor.transform);
}

void ActorInitializer::SetDriver(Actor& actor)
{
    actor.m_isRemoted = false;
    actor.animationDriver = actor.object->Get<ActorAnimationDriver>();
}

void ActorInitializer::AddTimers(Actor& actor)
{
    using enum ids::TimerType;
    for (const TimerType type : {ComboCountKeep, ComboLinkedKeep, Damaged, GuardCounter, DownRecover, KnockDown})
        actor.AddTimer(type);
}

void ActorInitializer::CollectRenderers(Actor& actor)
{
    actor.SetRenderer(actor.object->FindAllBelow<Renderer>(Which::All));
    actor.InitTextureInverter();
}

void ActorInitializer::RememberMaterials(Actor& actor)
{
    actor.materials.CollectDefaultShaders();
    actor.materials.SetCollectDefaultTintData();
    actor.CreateInvertedMesh();
}
