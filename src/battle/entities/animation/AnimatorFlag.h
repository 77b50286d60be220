#pragma once
#include "engine/base/Fields.h"

// The bool and trigger parameters of the actors' animator controllers. The driver finds them without a search by name.
enum class AnimatorFlag : int32_t {
    Stun,
    Damage,
    Run,
    Guard,
    Roll,
    KnockBack,
    Float01_Start,
    Tag_In,
    Tag_Out,
    Dead,
    Back_Step,
    Falling,
    GoToIdle,
    Select,
    Ground,
    DownRecover,
    Dodge_Up,
    Dodge_Down,
    Gallery_Idle,
    Gallery_Win,
    Gallery_Fail,
    Gallery_Dead,
};
NAMES(AnimatorFlag, Stun, Damage, Run, Guard, Roll, KnockBack, Float01_Start, Tag_In, Tag_Out, Dead, Back_Step, Falling,
      GoToIdle, Select, Ground, DownRecover, Dodge_Up, Dodge_Down, Gallery_Idle, Gallery_Win, Gallery_Fail,
      Gallery_Dead)

inline constexpr size_t AnimatorFlagCount = static_cast<size_t>(AnimatorFlag::Gallery_Dead) + 1;
