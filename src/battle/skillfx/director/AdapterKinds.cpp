// The kinds of adapters. Each stands for the effect that it is named after on the timeline of an authoring tool, and
// adds nothing to its base. The game runs effects without adapters, so a new effect needs none. No template has one
// yet, and no code names them, so they have no header.
#include "battle/skillfx/director/SkillEffectBaseAdapter.h"

#define ADAPTER_KIND(Kind, Base) \
    class Kind : public Base {   \
        FIELDS_OF(Kind, Base)    \
    };                           \
    REGISTER(Kind)

// These mark a moment.
ADAPTER_KIND(ActiveObjectAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(ActorTurnAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(AnimationCameraAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(AnimationSpeedAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(AttachObjectAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(AttachTextureAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(CameraFOVAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(CameraMovemtAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(CameraShakeAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(ChangeRimColorAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(CinemaActiveColliderAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(CinemaActiveObjectAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(CreateTemplateAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(DetachObjectAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(FireProjectileAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(HideAllUIAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(ImpactInfoAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(LinkedSkillAdapter, ImpactInfoAdapter);
ADAPTER_KIND(PeriodicImpactAdapter, ImpactInfoAdapter);
ADAPTER_KIND(InvertMeshAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(MessageAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(MirrorCameraAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(RandomSoundAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SetDirectionalLightAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SetTargetPositionAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(ShowUIStopGameAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SkillEffectAllMonsterHideAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SkillEffectEnemyRepositionAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SkillEffectFixingPetPositionAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SkillEffectOtherActorHideAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SkillEffectPetMoveFactorAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SkillEffectPetMovePositionAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SkillEffectPetSkillCastAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SkillEffectScaleSizeAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SkillEffectSendTelegramMessageAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SkillEffectSetPositionAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SkillEffectTweenShaderParamAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(SoundAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(StopBGMAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(ThrowProjectileAdapter, SkillEffectBaseAdapter);
ADAPTER_KIND(VolumeControlBGMAdapter, SkillEffectBaseAdapter);

// These have a duration.
ADAPTER_KIND(AirborneAdapter, SkillEffectBaseAdapter_Action);
ADAPTER_KIND(CatchAnimationAdapter, SkillEffectBaseAdapter_Action);
ADAPTER_KIND(ChangeMaterialAdapter, SkillEffectBaseAdapter_Action);
ADAPTER_KIND(CinemaPlayAnimationAdapter, SkillEffectBaseAdapter_Action);
ADAPTER_KIND(CreateTemplateAdapterAction, SkillEffectBaseAdapter_Action);
ADAPTER_KIND(ImpactCatchAdapter, SkillEffectBaseAdapter_Action);
ADAPTER_KIND(ProjectileReflectionAdapter, SkillEffectBaseAdapter_Action);
ADAPTER_KIND(ShowUIAdapter, SkillEffectBaseAdapter_Action);
ADAPTER_KIND(SkillEffectAddForceInRangeAdapter, SkillEffectBaseAdapter_Action);

#undef ADAPTER_KIND
