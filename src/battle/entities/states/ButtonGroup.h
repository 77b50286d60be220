#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "core/text/ToolsIds.h"

// The kinds of action button that the states treat alike.
enum class ButtonGroup { Other, Attack, Skill, Ultimate, Counter, Evasion };

constexpr ButtonGroup ButtonGroupOf(AnimationState state)
{
    using enum ids::Ombrine_AnimationState;
    if (state == Attack || state == Combo)
        return ButtonGroup::Attack;
    if (state == UltimateSkill || (state >= UltimateSkill01 && state <= UltimateSkill09))
        return ButtonGroup::Ultimate;
    if (state == Counter)
        return ButtonGroup::Counter;
    if (state == Roll || state == Back_Step || state == Dodge_Up || state == Dodge_Down)
        return ButtonGroup::Evasion;
    return state != DerivedSkill && Ombrine::Tools::IsSkillButton(state) ? ButtonGroup::Skill : ButtonGroup::Other;
}
