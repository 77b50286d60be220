#include "core/presentation/follow/ChangePivot.h"

#include "engine/scene/Transform.h"

REGISTER(ChangePivot);

void ChangePivot::OnCreated()
{
    if (const Transform* pivot = transform->FindBelow(nodeName))
        transform->SetLocalPosition(transform->Position() - pivot->Position());
}
