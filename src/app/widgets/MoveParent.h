#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

class MoveChild;

// Tells the decorations that follow a panel how far it has moved in each frame. No template has this component yet.
class MoveParent : public Component {
public:
    // A child that registers twice moves once.
    void RegistChild(MoveChild* child);
    void Move(Vec3 movement);

    void OnEnabled() override;
    void OnFrame() override;

    FIELDS_OF(MoveParent, Component)

private:
    std::vector<Ref<MoveChild>> m_childrens;
    Vec3 m_prevLocalPosition;
};

// A decoration that follows a MoveParent by a fraction of its movement. No template has this component yet.
class MoveChild : public Component {
public:
    void OnMove(Vec3 movement);

    // The child registers with its parent only when it is created.
    void SetParent(MoveParent* parent) { m_parent = parent; }

    void OnCreated() override;

    Ref<MoveParent> m_parent;
    float m_selfAmount = 0; // the share of the parent's movement; 1 moves along
    FIELDS_OF(MoveChild, Component, m_parent, m_selfAmount)
};
