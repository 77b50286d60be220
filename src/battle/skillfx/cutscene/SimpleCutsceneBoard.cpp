#include "battle/skillfx/cutscene/SimpleCutsceneBoard.h"

#include "engine/scene/SceneObject.h"

REGISTER(SimpleCutsceneBoard);

Ref<SceneObject> SimpleCutsceneBoard::GetLoadedTemplate(std::string_view key) const
{
    const auto spawned = m_loadedTemplates.find(key);
    if (spawned != m_loadedTemplates.end() && spawned->second)
        return spawned->second;
    const int32_t index = IndexOfPreload(key);
    return index < 0 ? nullptr : m_preloadedSceneObjects[index];
}

void SimpleCutsceneBoard::AddLoadedTemplate(const std::string& key, SceneObject* spawned)
{
    Ref<SceneObject>& stored = m_loadedTemplates[key];
    if (!stored)
        stored = spawned;
}

Ref<Transform> SimpleCutsceneBoard::GetRoot(std::string_view key) const
{
    const int32_t index = IndexOfRoot(key);
    return index < 0 ? nullptr : m_roots[index];
}

int32_t SimpleCutsceneBoard::IndexOfRoot(std::string_view key) const
{
    for (int32_t i = 0; i < std::ssize(m_roots); ++i)
        if (m_roots[i] && m_roots[i]->object->name == key)
            return i;
    return -1;
}

int32_t SimpleCutsceneBoard::IndexOfPreload(std::string_view key) const
{
    for (int32_t i = 0; i < std::ssize(m_preloadedSceneObjects); ++i)
        if (m_preloadedSceneObjects[i] && m_preloadedSceneObjects[i]->name == key)
            return i;
    return -1;
}

// --- Nothing calls these yet ---

bool SimpleCutsceneBoard::AddRoot(Transform* root)
{
    if (!root || IndexOfRoot(root->object->name) >= 0)
        return false;
    m_roots.push_back(root);
    return true;
}

bool SimpleCutsceneBoard::AddPreload(SceneObject* placed)
{
    if (!placed || PreloadContain(placed->name))
        return false;
    m_preloadedSceneObjects.push_back(placed);
    return true;
}

void SimpleCutsceneBoard::CleanRoot()
{
    std::erase_if(m_roots, [](const Ref<Transform>& root) { return !root; });
}

void SimpleCutsceneBoard::PreloadListClear()
{
    std::erase_if(m_preloadedSceneObjects, [](const Ref<SceneObject>& placed) { return !placed; });
}
