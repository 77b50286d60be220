#include "app/services/ObjectName.h"

#include "core/scene/ToolsModels.h"

REGISTER(ObjectName);

Transform* ObjectName::FindObject() const
{
    return Ombrine::Tools::FindChild(Ombrine::Tools::GetRootParent(transform), FindObjectName);
}
