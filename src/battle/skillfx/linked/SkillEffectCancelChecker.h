#pragma once
#include "battle/Fwd.h"
#include "engine/scene/Component.h"

// Says what is meant to cancel an effect, but nothing acts on it. A checker on a director's track is passed on to the
// effects below.
class SkillEffectCancelChecker : public Component {
public:
    bool Check(SkillEffectCancelType type) const { return type == m_type; }

    SkillEffectCancelType m_type{};
    FIELDS_OF(SkillEffectCancelChecker, Component, m_type)
};
