#pragma once
#include "battle/Fwd.h"
#include "engine/scene/Component.h"

// Tags an effect with what cancels it. A checker on a director's track is passed on to the effects below.
class SkillEffectCancelChecker : public Component {
public:
    bool Check(SkillEffectCancelType type) const { return type == m_type; }

    SkillEffectCancelType m_type{}; // what cancels the effect
    FIELDS_OF(SkillEffectCancelChecker, Component, m_type)
};
