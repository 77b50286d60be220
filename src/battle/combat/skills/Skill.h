#pragma once
#include "engine/scene/Component.h"

// One move of a fighter: a template whose children are its hits, steps and effects.
class Skill : public Component {
public:
    Skill* RootSkill(); // the move that this one follows, up to the first
    bool ExistImpactOrProjectile() const;

    bool m_isCombo = false; // a step of the plain combo
    bool isHited = false;   // this cast has hit something
    FIELDS_OF(Skill, Component)
};
