#pragma once
#include "engine/Component.h"

// Lets its object's particles come out of a fighter's body.
class ParticleSystemShapeMesh : public Component {
public:
    void InitMesh(Renderer* body); // skinned or not
    FIELDS_OF(ParticleSystemShapeMesh, Component)
};

// Stands on some effects and does nothing.
class ParticleSystemRandomSeed : public Component {
public:
    FIELDS_OF(ParticleSystemRandomSeed, Component)
};
