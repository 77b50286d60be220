#include "app/ui/AppearanceContainer.h"

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

// --- Nothing calls these yet ---

void AppearObject::Appear() const
{
    SceneObject* target = m_object;
    if (!target)
        return;
    target->SetActive(true);
    if (!target->Call(m_methodName, m_value))
        Log::Error("{} can't appear: it has no method {}", target->name, m_methodName);
}

void AppearanceContainer::Clear()
{
    m_producerQueue.clear();
    IsPlaying = false;
}

void AppearanceContainer::Enqueue(AppearObject entry)
{
    if (IsAlive)
        m_producerQueue.push_back(std::move(entry));
}

void AppearanceContainer::Dequeue()
{
    if (!IsAlive || IsPlaying)
        return;

    // Nobody would report the end of an entry whose object is gone.
    std::erase_if(m_producerQueue, [](const AppearObject& entry) { return !entry.m_object; });
    if (m_producerQueue.empty())
        return;
    IsPlaying = true;
    const AppearObject entry = std::move(m_producerQueue.front());
    m_producerQueue.pop_front();
    entry.Appear();
}
