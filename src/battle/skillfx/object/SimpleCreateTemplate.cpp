#include "battle/skillfx/object/SimpleCreateTemplate.h"

#include "battle/combat/managers/InGameManager.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/pool/ReturnToPool.h"
#include "core/text/StringDefine.h"
#include "engine/physics/Physics.h"

REGISTER(SimpleCreateTemplate);

void SimpleCreateTemplate::Run(const Transform* place)
{
    if (!m_objTemplate)
        return;
    if (!m_createdObject)
        m_createdObject = ObjectPoolManager::GetSceneObject(m_objTemplate, [self = Ref(this)] {
            if (self)
                self->m_createdObject = nullptr;
        });
    if (!m_createdObject)
        return;

    if (place) {
        Transform& copy = *m_createdObject->transform;
        copy.SetPosition(place->Position() + place->VectorToWorld(m_localOffset));
        copy.SetRotation(place->Rotation());
        copy.SetLocalScale(place->LocalScale());
    }
    m_createdObject->SetActive(false);
    m_createdObject->SetActive(true);
    m_createdObject->SetLayerBelow(InGameManager::Instance()->isUltimateSkill ? LayerNumber(StringDefine::Layer_Event)
                                                                              : m_objTemplate->layer);
}

void SimpleCreateTemplate::Stop()
{
    if (!m_createdObject)
        return;
    if (ReturnToPool* timer = m_createdObject->FindBelow<ReturnToPool>(Which::All))
        timer->callBack = nullptr;
    ObjectPoolManager::ReturnSceneObject(std::exchange(m_createdObject, nullptr));
}

void SimpleCreateTemplate::Release()
{
    Destroy(std::exchange(m_createdObject, nullptr));
}
