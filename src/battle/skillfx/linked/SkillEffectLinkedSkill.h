#pragma once
#include "battle/combat/hits/SkillImpactInfo.h"

// A hit volume that chains into the skill's linked skill: when it hits, when it starts, or in the skill's last loop.
class SkillEffectLinkedSkill : public SkillImpactInfo {
public:
    std::string_view LayerInSkill() const override { return {}; }

    void StartEffect() override;
    using SkillImpactInfo::UpdateEffect;
    void UpdateEffect() override;
    bool ProcessImpact(Transform* colliderTransform) override;

    // Ends `currentSkill` and casts `linkedSkill`. Does nothing when the user has moved on to another skill, or when
    // the player's input decides how the skill goes on. A stunned user only ends the skill. Any argument may be null.
    void CastingLinkedSkill(Actor* user, Skill* currentSkill, Skill* linkedSkill);

    // Returns null when either argument is.
    static Skill* GetLinkedSkill(Actor* actor, Skill* skill);

    // The volume never hits, and casts the link in the skill's last loop.
    bool m_loopTriggerLinkedSkill = false;

    // The link is cast at the start, without a hit.
    bool m_forceLink = false;

    // After a pet's link its owner goes on to their linked skill too. This is never done in a synchronised duel.
    bool m_forceOwnerLink = true;

    // After a link to the end of the chain the owner's pets end their skills.
    bool m_forcePetLink = true;

    FIELDS_OF(SkillEffectLinkedSkill, SkillImpactInfo, m_loopTriggerLinkedSkill, m_forceLink, m_forceOwnerLink,
              m_forcePetLink)

protected:
    // Casts the link now, or after the attacker's hit delay.
    void CastLink();

private:
    bool TryLink(Actor* user, Skill* currentSkill, Skill* linkedSkill) const;
    bool IsInLastPass() const;
    void ForceOwnerLink();
    void ForcePetLink();
};
