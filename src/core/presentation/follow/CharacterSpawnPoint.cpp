#include "core/presentation/follow/CharacterSpawnPoint.h"

#include "core/ids/scenes.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Transform.h"

REGISTER(CharacterSpawnPoint);

void CharacterSpawnPoint::OnCreated()
{
    position = transform->Position() + Vec3{0, 0.4f, 0};
    rotation = transform->Rotation();
}

// --- Nothing calls these yet ---

void CharacterSpawnPoint::SetPosition(Vec3 pos)
{
    position = pos;
    transform->SetPosition(pos);
}

bool CharacterSpawnPoint::IsFallingPosition() const
{
    return !Physics::Raycast(position, {0, -1, 0}, 1, static_cast<LayerMask>(GameDefine_LayerMask::Ground));
}
