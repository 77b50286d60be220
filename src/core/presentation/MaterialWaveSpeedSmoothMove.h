#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

// Lets a material's waves come from where its object is, with some delay.
class MaterialWaveSpeedSmoothMove : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

    float m_smoothSpeed = 0.125f; // of the way that is left, in each frame
    Vec3 m_localOffset{0, 1, 0};
    float m_waveSpeed = 3;
    FIELDS_OF(MaterialWaveSpeedSmoothMove, Component, m_smoothSpeed, m_localOffset, m_waveSpeed)

private:
    Vec3 m_targetPosition;
    Ref<Material> m_material;
};
