#include "app/services/DontDestroy.h"

#include "engine/scene/World.h"

REGISTER(DontDestroy);

void DontDestroy::OnCreated()
{
    World::KeepAcrossLoads(object);
}
