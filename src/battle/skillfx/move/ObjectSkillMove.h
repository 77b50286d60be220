#pragma once
#include "battle/combat/movement/SkillMoveInfo.h"
#include "battle/skillfx/SkillEffectBase.h"

class SimpleCreateTemplate;

// Shows an extra animated object during a skill, such as a second figure or a thrown weapon, and moves it along keyed
// offsets. The object only shows, so a rollback doesn't take its position back.
class ObjectSkillMove : public SkillEffectBase {
public:
    static constexpr std::string_view ObjectSkillMoveName = "ObjectSkillMove";

    SkillBehaviour type() const override { return SkillBehaviour::Effect; }

    // Builds the object, hidden under the owner's model.
    void OnCreated() override;

    void Initialize(float animationFrame) override;

    // Binds the clip to the object's bones.
    void PreLoad() override;

    void Release() override;
    void Run() override;
    void StartEffect() override;
    using SkillEffectBase::UpdateEffect;
    void UpdateEffect(float animationTime) override;
    void EndEffect() override;
    void EndEffectEmpty() override;
    void EndEffectImpl();
    void PlayAnimation();
    void SetRendererLayer(SceneObject* shown) const;

    // The template sets these: the object to show, its keys, and the clip with the state in which it plays.
    Ref<SceneObject> m_moveObjectData;
    std::vector<SkillMoveInfo> m_sSkillMoveInfoList;
    AnimationState m_animationState = AnimationState::Attack;
    Ref<AnimationClip> m_animationClip;

    // The object wears the materials of the owner's model preset.
    bool m_isOwnerApplyMaterial = false;

    // The object also moves beyond the stage's walls.
    bool m_ignoreCheckWall = false;

    // A fighter's effects with the same template and number share one object.
    int32_t m_orderNumber = 1;

    FIELDS_OF(ObjectSkillMove, SkillEffectBase, m_moveObjectData, m_sSkillMoveInfoList, m_animationState,
              m_animationClip, m_isOwnerApplyMaterial, m_ignoreCheckWall, m_orderNumber)

private:
    void BuildHolder(const std::string& name);
    void FindAnimator();
    void ApplyOwnerMaterials();
    void TurnWithOwner();
    void MoveAlongKeys(float animationTime);
    void HideHolder();

    // The holder is what moves, and the instance of the template is its child.
    Ref<SceneObject> m_moveObject;
    Ref<SceneObject> m_moveObjectInstance;

    Ref<Transform> m_orgParent;
    Ref<Animator> m_animator;
    Ref<SimpleCreateTemplate> m_simpleCreateTemplate;
    std::string_view animationName;

    // The current key, and how much of its displacement has been applied.
    int32_t m_skillMoveIndex = 0;
    Vec3 m_lastPos;
};
