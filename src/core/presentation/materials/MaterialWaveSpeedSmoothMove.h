#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// Makes the centre of a material's waves trail smoothly behind the object. Does nothing without a renderer. No template
// has this component yet, and the display draws no waves.
class MaterialWaveSpeedSmoothMove : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

    // The fraction of the remaining distance that the centre covers in each frame.
    float m_smoothSpeed = 0.125f;

    // Added to the object's position along the world's axes.
    Vec3 m_localOffset{0, 1, 0};

    float m_waveSpeed = 3; // the material's number "_Wave_Speed"
    FIELDS_OF(MaterialWaveSpeedSmoothMove, Component, m_smoothSpeed, m_localOffset, m_waveSpeed)

private:
    Vec3 m_targetPosition;
    Ref<Material> m_material;
};
