#pragma once
#include "engine/scene/Component.h"

// Remembers for the authoring tools from which template its object was made. Nothing calls its functions yet.
class TemplateLinkSaver : public Component {
public:
    // Null for a null template.
    static SceneObject* InstantiateWithSaver(SceneObject* original);

    void SetOriginTemplate(SceneObject* original);

    // Only an authoring host knows a template's file and can write it: here the path is empty and nothing is saved.
    std::string TemplatePath() const { return {}; }

    void SaveTemplate() {}

    Ref<SceneObject> m_originTemplate;

    FIELDS_OF(TemplateLinkSaver, Component, m_originTemplate)
};
