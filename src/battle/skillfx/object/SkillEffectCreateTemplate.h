#pragma once
#include "battle/skillfx/SkillEffectBase.h"
#include "core/text/StringDefine.h"
#include "engine/math/Math.h"

class ParticleChangeDirectioinRefresh;

// Takes a copy of a template from the pool and places it on a node of the fighter. It only shows: the copy is no part
// of a snapshot. A copy that the effect's end leaves standing goes back by its own ReturnToPool, or at the next start.
class SkillEffectCreateTemplate : public SkillEffectBase {
public:
    // The node name that means the parent of the battle's main camera.
    static constexpr std::string_view nodeTargetToCamera = "Character Camera";

    SkillBehaviour type() const override { return SkillBehaviour::Effect; }

    void OnCreated() override { IsPreLoad = true; }

    void Initialize(float animationFrame) override;
    void PreLoad() override;
    void Release() override;

    using SkillEffectBase::UpdateEffect;
    void StartEffect() override;
    void UpdateEffect() override;
    void EndEffect() override;
    void EndEffectEmpty() override;

    void Cancel() override { EndEffect(); }

    SceneObject* createdObject() const { return m_createdObject; }

    // Gives the copy back to the pool. Does nothing when none is held.
    void DestroyObject();

    // Mirrors the copy in all three axes, whatever the direction.
    void UpdateSkillEffectScale(Movement_Direction direction);

    // Turns the copy for a new facing. It is not exchanged for the other template.
    void UpdateRotation(Movement_Direction direction);

    void SetLayer(int32_t layer);
    void RestoreLayer();

    // Nothing calls this yet.
    void SetSpeed(float speed);

    // Leaves the copy in its own layer also during finish and ultimate skills.
    bool ignoreUseEventLayer = false;

    Ref<SceneObject> m_template;

    // Is spawned instead of `m_template` when the owner faces left.
    Ref<SceneObject> m_InvertTemplate;

    // "root", "meshroot", a node's name or, with `m_isFindSkill`, nodeTargetToCamera. An unknown name means "root".
    std::string m_attachTargetName{StringDefine::Root};

    // Looks for the node below the skill instead of below the owner.
    bool m_isFindSkill = false;

    Vec3 m_localOffset;         // metres from the node, in its space
    Vec3 m_localRotationOffset; // degrees

    // Negates the three angles when the owner faces left and there is no mirrored template.
    bool m_isInverseTemplateRotation = false;

    Vec3 m_localRotationOffsetInvert; // degrees

    // Unless this is zero, the copy's scale is its square. The skills were authored with that.
    Vec3 m_localScaleOffset;

    Vec3 m_localOffsetFromCamera; // metres, in the camera's space

    // Applies the camera offset anew in every frame.
    bool m_isBillboardCameraOffset = false;

    // The copy stays where it was placed.
    bool m_isLockPosition = false;

    // The copy follows the node's position but not its rotation. Only the first frame shows `m_localOffset`.
    bool m_isLockRotation = false;

    bool m_isApplyOwnerRotation = true;  // the copy keeps only the node's turn about the upright axis
    bool m_isOwnerApplyMaterial = false; // the copy wears the materials of the owner's model preset

    // These three are for the author; the game doesn't read them.
    bool m_isCheckWall = false;
    float m_templateOffset = 0;
    std::string m_descript;

    // The end gives the copy back if the owner's animation has moved on, and in a skill always.
    bool m_endEffectChangeAnimation = false;

    // The end gives the copy back in any case.
    bool m_endEffectDestroyTemplate = false;

    // These two are handed to the copy's AnimatorUpdateModeParticle.
    bool m_isApplyOwnerAnimationSpeed = true;
    bool m_isApplyOwnerAnimatorInfo = false;

    FIELDS_OF(SkillEffectCreateTemplate, SkillEffectBase, m_template, m_InvertTemplate, m_attachTargetName,
              m_isFindSkill, m_localOffset, m_localRotationOffset, m_isInverseTemplateRotation,
              m_localRotationOffsetInvert, m_localScaleOffset, m_localOffsetFromCamera, m_isBillboardCameraOffset,
              m_isLockPosition, m_isLockRotation, m_isApplyOwnerRotation, m_isOwnerApplyMaterial, m_isCheckWall,
              m_templateOffset, m_descript, m_endEffectChangeAnimation, m_endEffectDestroyTemplate,
              m_isApplyOwnerAnimationSpeed, m_isApplyOwnerAnimatorInfo)
    METHODS(SkillEffectCreateTemplate, SetLayer, RestoreLayer)

protected:
    Ref<Animator> m_createdAnimator;

private:
    // Runs for each copy in the pool while the battle loads, and for each that is shown.
    virtual void PrepareCopy(SceneObject& /*copy*/) {}

    bool IsLocked() const { return m_isLockPosition || m_isLockRotation; }

    bool IsNodeOfSkill() const;
    Transform* FindAttachTarget() const;
    Quat RotationOffsetFor(Movement_Direction direction) const;
    void CreateTemplate();
    void CreateObject();
    void OnAnyCopyReturned();
    void ForgetObject();

    // Takes a new copy from the pool and shows it. `age` is the time since the effect started, in seconds.
    void ShowCopy(float age);

    void BringBack();
    void CreatedObjectReset();
    void PlaceObject();
    void ApplyScaleOffset();
    void SetCameraOffset();
    void ApplyOwnerMaterial(Transform* copy) const;
    void StartObject();
    void BindToOwner(Actor& owner);
    bool isChangeAnimation() const;

    Ref<Transform> m_attachTarget;
    Ref<SceneObject> m_createdObject;

    // The frame in which the effect has started to show the copy.
    int32_t m_shownFrame = 0;

    // The reading of Time::time() in that frame.
    double m_shownTime = 0;

    // A copy with an animator hangs below this object, so that its clips don't undo the placing.
    Ref<SceneObject> m_root;

    // The transform that is placed: that of `m_root`, or else that of the copy.
    Ref<Transform> cachedTransform;

    std::vector<Ref<ParticleSystem>> m_createdParticles;
    Ref<ParticleChangeDirectioinRefresh> m_particleChangeDirectionRefresh;
    Quat m_rotationOffset;

    // What the position includes for the camera at present.
    Vec3 m_cameraOffset;

    bool m_useEventLayer = false;

    // The effect has given its copy back before the copy's own time was over.
    bool m_isPutAway = false;
};

// Also plays a clip on the copy's animator. Its end gives the copy back unless `m_endEffectDestroyTemplate` is set;
// a cancel does so only if it is. Neither marks the effect as ended.
class SkillEffectCreateTemplate_Animation : public SkillEffectCreateTemplate {
public:
    void Release() override;
    void EndEffect() override;
    void Cancel() override;

    AnimationState m_animationState = AnimationState::Attack; // the state in which the clip plays
    Ref<AnimationClip> m_animationClip;

    FIELDS_OF(SkillEffectCreateTemplate_Animation, SkillEffectCreateTemplate, m_animationState, m_animationClip)

private:
    void PrepareCopy(SceneObject& copy) override;
    void PlayClip(Animator* animator) const;
};
