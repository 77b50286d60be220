// What the player sees and hears of a hit. Frames that run again show nothing twice, so nothing here may change the
// fight.
#include "app/settings/OptionManager.h"
#include "app/sound/SoundManager.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/traits/Traits.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "core/ids/settings.h"
#include "core/math/FloatCompare.h"
#include "core/presentation/camera/GameCameras.h"
#include "core/presentation/particles/AnimatorUpdateModeParticle.h"
#include "core/text/StringDefine.h"
#include "engine/math/Random.h"

namespace {
// A volume that takes a share of 0 only moves its target, and makes no sound.
bool HasEmptyDamageShare(const SkillImpactInfo& impact)
{
    return impact.m_damageSplit && FloatCompare::Equal(impact.m_damageRatio, 0);
}

Vec3 PelvisOfHitActor(const Actor& actor)
{
    return actor.pelvis ? actor.pelvis->Position() : actor.position();
}
} // namespace

void Battle::ShowBlow(Actor& target, SkillImpactInfo& impact)
{
    if (ShownEffects::IsShownAgain(target, ShownEffects::Kind::Blow))
        return;
    ApplyCameraEffectOnHit(&impact);
    PlayHitSound(&target, &impact);
}

void Battle::ShowBlockedBlow(const Actor& target, const SkillImpactInfo& impact)
{
    if (!ShownEffects::IsShownAgain(target, ShownEffects::Kind::BlockedBlow) && !HasEmptyDamageShare(impact))
        GuardDamageSound(target.voices.volume());
}

void Battle::ApplyCameraEffectOnHit(SkillImpactInfo* impact)
{
    if (!UseCameraEffect(currentSkill()))
        return;
    for (IShakeCamera* trait : m_owner->traits().WithInterface<IShakeCamera>())
        trait->ShakeCamera(impact->m_shakeType, impact->m_shakeIntensityCurve);
    for (IZoomCamera* trait : m_owner->traits().WithInterface<IZoomCamera>())
        trait->ZoomCamera(impact);
}

bool Battle::UseCameraEffect(Skill* skill)
{
    if (const OptionManager* options = OptionManager::Instance();
        options && options->GetBool(SettingType::CameraEffect))
        return true;
    const Skill* root = skill ? skill->RootSkill() : nullptr;
    return root && (root->IsFinishSkill() || root->IsUltimateSkill());
}

void Battle::PlayHitSound(Actor* target, SkillImpactInfo* impact)
{
    if (!impact->ThisTimePlaySound() || HasEmptyDamageShare(*impact))
        return;
    const bool isSpecial = impact->m_useSpecialHitSound && !target->m_useCriSound;
    const std::string_view group = isSpecial ? impact->m_specialSoundType : target->GetHitSoundGroupType();
    if (group.empty())
        return;
    if (const auto clips = target->voices.GetHitSoundList(group); !clips.empty())
        target->voices.PlayHitSound(clips, impact->m_useCriticalHitSound, m_owner->voices.volume());
}

void Battle::GuardDamageSound(float volume)
{
    constexpr std::string_view paths[] = {
        "Prefabs/SND/battle/PC_Punch_Guard_01",
        "Prefabs/SND/battle/PC_Punch_Guard_02",
        "Prefabs/SND/battle/PC_Punch_Guard_03",
        "Prefabs/SND/battle/PC_Punch_Guard_04",
    };
    SoundManager::Instance()->PlaySound(paths[Random::Show.Range(0, int32_t{std::size(paths)})], volume);
}

// Call this also when the frame runs again. The traits ask ShownEffects, which would otherwise take the spark away.
void Battle::ShowHitEffect(Actor* target, SkillImpactInfo* impact)
{
    if (!impact->m_isHitEffect)
        return;
    const bool isMainTarget = !impact->MainTarget || impact->MainTarget == target;
    SceneObject* effect = isMainTarget ? impact->GetHitEffectObject() : impact->m_secondHitEffect.Get();
    const AnimationState state = impact->GetSkill() ? impact->GetSkill()->state() : AnimationState::None;
    for (IOnHitPlayHitEffect* trait : m_owner->traits().WithInterface<IOnHitPlayHitEffect>()) {
        if (impact->m_isHitEffectAddTarget)
            trait->PlayHitEffect(impact->Owner(), PelvisOfHitActor(*target), target->boundRadius(), effect,
                                 impact->localEffectOffset(), impact->randomEffectOffset(), state);
        else
            trait->PlayHitEffect(impact);
    }
}

void Battle::CreateGuardCrashEffect(Vec3 offset, Actor* actor)
{
    m_guardCrashEffectGo = ShowEffectOnBody(StringDefine::FX_GuardCrash_FullPath, *actor, offset);
}

SceneObject* Battle::ShowEffectOnBody(std::string_view path, const Actor& actor, Vec3 offset)
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    SceneObject* effect = ShownEffects::Show(assets ? assets->GetAsset(path) : nullptr);
    if (!effect)
        return nullptr;

    const Vec3 pelvis = PelvisOfHitActor(actor);
    const Camera* camera = GameCameras::current;
    const Vec3 toCamera = camera ? Normalize(camera->transform->Position() - pelvis) : Vec3{};
    effect->transform->SetPosition(pelvis + offset + toCamera * (actor.boundRadius() * 1.1f));
    if (const auto particles = effect->Get<AnimatorUpdateModeParticle>(); particles && actor.animationDriver)
        particles->TargetAnimator = actor.animationDriver->animator();
    return effect;
}
