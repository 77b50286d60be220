#pragma once
#include "battle/Fwd.h"
#include "engine/scene/Component.h"

// Part of an ability's effect template. It lays a material over the fighter for as long as the effect shows.
class BattleEffect : public Component {
public:
    void ActiveEffect(Actor* owner);
    void DeactiveEffect(Actor* owner);

    bool m_useMaterial = false; // without this m_material does nothing
    Ref<Material> m_material;
    FIELDS_OF(BattleEffect, Component, m_useMaterial, m_material)
};
