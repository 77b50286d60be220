#include "battle/skillfx/actor/SkillEffectEnemyReposition.h"

#include "app/services/GameDefine.h"
#include "battle/combat/ToolsBattle.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"

REGISTER(SkillEffectEnemyReposition);

void SkillEffectEnemyReposition::StartEffect()
{
    Actor* owner = Owner();
    Actor* target = owner ? owner->Target() : nullptr;
    if (!target || target->HasCondition(ActorConditions::Catched))
        return;

    // Nothing ends what makes the target invincible, such as an escape skill, an ultimate or a roll.
    if (target->IsInvincible() && !target->IsDown())
        return;

    const Vec3 place = MakeRoomAtWall(*owner) + owner->TransformVector(m_repositionOffset);
    target->movement->SetLastPosition(place);
    target->movement->SetPosition(place);
    if (FloatCompare::LessOrEqualTo(m_repositionOffset.y, 0))
        target->movement->ResetForce();
    MakeReact(*target);
}

// Answers where the owner is meant to stand afterwards.
Vec3 SkillEffectEnemyReposition::MakeRoomAtWall(Actor& owner) const
{
    Vec3 position = owner.position();
    if (!FloatCompare::LessThan(std::abs(Ombrine::Tools::GetLookAtWallDistance(owner.GetDirection(), position)),
                                m_repositionOffset.z))
        return position;

    // The right wall has the smaller x.
    const Fixed64 room(m_repositionOffset.z);
    const bool facesRight = owner.GetDirection() == Movement_Direction::Right;
    position.x = float(facesRight ? Fixed64(GameDefine::RightWallPosition) + room
                                  : Fixed64(GameDefine::LeftWallPosition) - room);
    owner.movement->TrySetPosition(position);
    return position;
}

void SkillEffectEnemyReposition::MakeReact(Actor& target) const
{
    if (target.IsDown() && target.KnockDownTimer() && target.KnockDownTimer()->IsStarted())
        target.SetInvincible(false);
    Skill* skill = target.currentSkill();
    if (skill && skill->state() == AnimationState::Float_Bounce)
        skill->CancelSkill(false, false);

    target.animationDriver->OnDamage(static_cast<AnimationState>(m_reactionType));
    if (auto* fighter = dynamic_cast<Character*>(&target))
        CharacterFSMSelector::Idle(*fighter);
}
