#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// Keeps a direction and a colour for a stage's shadows. Nothing reads them yet; Renderer.h says how shadows are drawn.
// The component that started last applies; without one, the direction is zero and the colour is grey. No template has
// this component yet.
class ShadowDirection : public Component {
public:
    static Vec3 direction() { return m_instance ? m_instance->m_direction : Vec3{}; }

    static Color color() { return m_instance ? m_instance->m_color : Color{0.5f, 0.5f, 0.5f, 1}; }

    void OnStarted() override { m_instance = this; }

    Vec3 m_direction; // from the light to the ground, in the world
    Color m_color;
    FIELDS_OF(ShadowDirection, Component, m_direction, m_color)

private:
    static inline Ref<ShadowDirection> m_instance;
};

// Has no behaviour. Stage templates may name this component; none does yet.
class ShadowParams : public Component {
public:
    FIELDS_OF(ShadowParams, Component)
};
