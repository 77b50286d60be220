#pragma once
#include "engine/scene/Component.h"

#include <map>
#include <string>
#include <vector>

// The objects that the tracks of a cutscene share, by name: those placed in advance and those spawned for it.
// Every look-up skips objects that have been destroyed.
class SimpleCutsceneBoard : public Component {
public:
    // Names a table for whoever authors the cutscene. The game doesn't read it.
    struct TableInfo {
        std::string m_tableName;
        bool m_useLanguage = false;
        FIELDS(TableInfo, m_tableName, m_useLanguage)
    };

    // The spawned object of that name, else the first placed one, else null.
    Ref<SceneObject> GetLoadedTemplate(std::string_view key) const;

    // Keeps the first object that was stored under a name.
    void AddLoadedTemplate(const std::string& key, SceneObject* spawned);

    Ref<Transform> GetRoot(std::string_view key) const;

    // These answer -1 for an unknown name.
    int32_t IndexOfRoot(std::string_view key) const;
    int32_t IndexOfPreload(std::string_view key) const;

    bool PreloadContain(std::string_view key) const { return IndexOfPreload(key) >= 0; }

    // Nothing calls these yet.

    // AddRoot and AddPreload answer false, and add nothing, when the name is taken.
    bool AddRoot(Transform* root);
    bool AddPreload(SceneObject* placed);

    // These drop the entries whose objects have been destroyed.
    void CleanRoot();
    void PreloadListClear();

    bool LoadedTemplateContain(std::string_view key) const { return GetLoadedTemplate(key); }

    // The parents under which objects may be spawned.
    std::vector<Ref<Transform>> m_roots;

    std::vector<Ref<SceneObject>> m_preloadedSceneObjects; // the objects that were placed in advance
    std::vector<TableInfo> m_loadTableInfos;               // for the author; the game doesn't read this

    FIELDS_OF(SimpleCutsceneBoard, Component, m_roots, m_preloadedSceneObjects, m_loadTableInfos)

private:
    std::map<std::string, Ref<SceneObject>, std::less<>> m_loadedTemplates;
};
