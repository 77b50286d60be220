#pragma once
#include "engine/scene/Component.h"

class Actor;

// A mark on the ground below a fighter, with an arrow that follows the fighter's target. It switches itself off when
// the fighter is knocked out.
class CharacterMarker : public Component {
public:
    void SetActor(const Actor* actor);

    void OnEnabled() override { OnFrame(); }

    void OnFrame() override;

    Ref<SceneObject> m_navigator;
    FIELDS_OF(CharacterMarker, Component, m_navigator)

private:
    void UpdateNavigator();

    Ref<const Actor> m_owner;
    Ref<const Actor> m_target;
};
