#include "battle/skillfx/preview/TemplateLinkSaver.h"

#include "engine/scene/SceneObject.h"

REGISTER(TemplateLinkSaver);

// --- Nothing calls these yet ---

SceneObject* TemplateLinkSaver::InstantiateWithSaver(SceneObject* original)
{
    SceneObject* copy = Instantiate(original);
    if (copy)
        copy->GetOrAdd<TemplateLinkSaver>()->SetOriginTemplate(original);
    return copy;
}

void TemplateLinkSaver::SetOriginTemplate(SceneObject* original)
{
    m_originTemplate = original;
}
