#include "core/presentation/ParticleSystemShapeMesh.h"

#include "engine/Renderer.h"
#include "engine/SceneObject.h"

REGISTER(ParticleSystemShapeMesh);
REGISTER(ParticleSystemRandomSeed);

void ParticleSystemShapeMesh::InitMesh(Renderer* body)
{
    const Ref<ParticleSystem> particles = object->Get<ParticleSystem>();
    if (particles && body)
        particles->emitFrom = body;
}
