#include "core/presentation/particles/ParticleSystemShapeMesh.h"

#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

REGISTER(ParticleSystemShapeMesh);
REGISTER(ParticleSystemRandomSeed);

void ParticleSystemShapeMesh::InitMesh(Renderer* body)
{
    const Ref<ParticleSystem> particles = object->Get<ParticleSystem>();
    if (particles && body)
        particles->emitFrom = body;
}
