#pragma once
#include "battle/skillfx/linked/SkillEffectLinkedSkill.h"
#include "core/text/StringDefine.h"

// A counter window. While it is open the skill's button shows the linked skill. The timeline runs no test for it.
class SkillImpactCounter : public SkillEffectLinkedSkill {
public:
    std::string_view LayerInSkill() const override { return StringDefine::Layer_SkillImpactCounter; }

    void Initialize(float animationFrame) override;
    void StartEffect() override;
    using SkillEffectLinkedSkill::UpdateEffect;

    void UpdateEffect() override {}

    void EndEffect() override;

    // The skill's time lies between the window's start and its end.
    bool IsOpen() const;

    // Answers an enemy's hit volume with the linked skill, and tells whether it did.
    bool ProcessImpact(Transform* colliderTransform) override;

    // Tells whether this attacker can be countered.
    bool ProcessHit(Actor* target);

    void SendChangeCounterSkillButton(float normalizedTime);

    // Replaces the counter's skill by that of m_cancelSkillState. Returns false without m_isUseCancelSkill.
    // Nothing calls this yet.
    bool CastingCancelSkill();

    // The attacker must be within this volume, if there is one.
    Ref<SkillImpactSimple> m_checkImpact;

    bool m_isUseCancelSkill = false;             // without this CastingCancelSkill does nothing
    bool m_isOnlyRemoveTargetSuperArmor = false; // the game doesn't read this

    // MAX means the combo's last step.
    AnimationState m_cancelSkillState = AnimationState::MAX;

    FIELDS_OF(SkillImpactCounter, SkillEffectLinkedSkill, m_isUseCancelSkill, m_isOnlyRemoveTargetSuperArmor,
              m_cancelSkillState)
};
