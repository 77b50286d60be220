#pragma once
#include "core/ids.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"

#include <string_view>

// The names, places and kinds of the ids that all parts of the game share.
namespace Ombrine::Tools {
// The name of a state from 0 to 102, or its number as text when it has no name. Empty for every other state.
std::string_view GetAnimationStateName(Ombrine_AnimationState state);

// Whether an action button with this state starts a skill.
constexpr bool IsSkillButton(Ombrine_AnimationState state)
{
    using enum Ombrine_AnimationState;
    const auto isAmong = [state](auto first, auto last) { return state >= first && state <= last; };
    return isAmong(Attack, Combo) || isAmong(Skill01, UltimateSkill) || isAmong(Skill05, Skill10) ||
           isAmong(FinishSkill03, UltimateSkill09) || state == Awakening || state == HoldSkill ||
           state == EscapeSkill || state == DerivedSkill || state == MaxModeSkill;
}

// The length of an array that holds one value for each battle stat.
constexpr int32_t GetBattleStatOutputCount()
{
    return static_cast<int32_t>(BattleStat::Max);
}

// The place of a stat in such an array. Throws std::out_of_range for Max and for what is no stat. Nothing calls this
// yet: the arrays take the stat's number itself.
int32_t GetBattleStatOutputIndex(BattleStat stat);

// The member of an enumeration with exactly this name, else `defaultValue`.
template <class E>
E GetEnum(std::string_view name, E defaultValue)
{
    return FromName<E>(name).value_or(defaultValue);
}

// Whether a value differs from a fresh one of its type.
template <class T>
constexpr bool IsAssigned(const T& value)
{
    return value != T{};
}
} // namespace Ombrine::Tools
