#include "battle/skillfx/object/SimpleCreateTemplate.h"

#include "battle/combat/managers/InGameManager.h"
#include "core/text/StringDefine.h"
#include "engine/physics/Physics.h"

REGISTER(SimpleCreateTemplate);

void SimpleCreateTemplate::Run(const Transform* place)
{
    if (!m_objTemplate)
        return;
    SceneObject* shown = m_createdObject.Get() ? m_createdObject.Get() : m_createdObject.Take(m_objTemplate);
    if (!shown)
        return;

    if (place) {
        Transform& copy = *shown->transform;
        copy.SetPosition(place->Position() + place->VectorToWorld(m_localOffset));
        copy.SetRotation(place->Rotation());
        copy.SetLocalScale(place->LocalScale());
    }
    shown->SetActive(false);
    shown->SetActive(true);
    shown->SetLayerBelow(InGameManager::Instance()->isUltimateSkill ? LayerNumber(StringDefine::Layer_Event)
                                                                    : m_objTemplate->layer);
}

void SimpleCreateTemplate::Stop()
{
    m_createdObject.GiveBack();
}

void SimpleCreateTemplate::Release()
{
    Destroy(m_createdObject.Get());
    m_createdObject = {};
}
