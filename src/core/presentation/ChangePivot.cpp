#include "core/presentation/ChangePivot.h"

#include "engine/Transform.h"

REGISTER(ChangePivot);

void ChangePivot::OnCreated()
{
    if (const Transform* pivot = transform->FindBelow(nodeName))
        transform->SetLocalPosition(transform->Position() - pivot->Position());
}
