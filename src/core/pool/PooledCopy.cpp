#include "core/pool/PooledCopy.h"

#include "core/pool/ObjectPoolManager.h"
#include "core/pool/ReturnToPool.h"

SceneObject* PooledCopy::Take(SceneObject* original, bool defaultActive)
{
    GiveBack();
    m_copy = ObjectPoolManager::GetSceneObject(original, {}, defaultActive);
    m_timer = m_copy ? m_copy->FindBelow<ReturnToPool>(Which::All) : nullptr;
    m_userCount = m_timer ? m_timer->UserCount() : 0;
    return m_copy;
}

SceneObject* PooledCopy::Get() const
{
    const bool hasGoneBack = m_timer && m_timer->UserCount() != m_userCount;
    return hasGoneBack ? nullptr : m_copy.Get();
}

void PooledCopy::GiveBack()
{
    ObjectPoolManager::ReturnSceneObject(Get());
    m_copy = nullptr;
}
