#pragma once
#include "engine/scene/Component.h"

// Makes the object's particle system emit from a fighter's mesh. No template has this component yet.
class ParticleSystemShapeMesh : public Component {
public:
    // Sets the mesh to emit from, which may be skinned. Null changes nothing.
    void InitMesh(Renderer* body);

    // Nothing calls this yet.
    void InitSkinnedMesh(Renderer* body) { InitMesh(body); }

    FIELDS_OF(ParticleSystemShapeMesh, Component)
};

// Has no behaviour. Effect templates may name this component; none does yet.
class ParticleSystemRandomSeed : public Component {
public:
    FIELDS_OF(ParticleSystemRandomSeed, Component)
};
