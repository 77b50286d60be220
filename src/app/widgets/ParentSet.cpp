#include "app/widgets/ParentSet.h"

#include "engine/scene/Transform.h"

REGISTER(ParentSet);

void ParentSet::SetParent(int32_t index)
{
    if (index < 0 || index >= std::ssize(m_parentList) || !m_parentList[index])
        return;
    ParentIndex = index;
    transform->SetParent(m_parentList[index], Keep::Local);
    transform->ResetLocal();
    Current = this;
    onChangeParent.Raise();
    Current = nullptr;
}
