#pragma once
#include "battle/skillfx/SkillEffectBase.h"
#include "engine/math/Math.h"

// Puts the owner's target at a place in front of the owner and makes it react. Close to a wall the owner steps back to
// make room. A target that is being held is left alone.
class SkillEffectEnemyReposition : public SkillEffectBase {
public:
    void StartEffect() override;

    // In the owner's space.
    Vec3 m_repositionOffset;

    SkillImpactInfo_ReactionType m_reactionType{}; // what the target plays there

    FIELDS_OF(SkillEffectEnemyReposition, SkillEffectBase, m_repositionOffset, m_reactionType)

private:
    Vec3 MakeRoomAtWall(Actor& owner) const;
    void MakeReact(Actor& target) const;
};
