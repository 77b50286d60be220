#include "battle/netcode/loop/NetCodeManager.h"

#include "battle/netcode/loop/NetCode.h"
#include "engine/scene/Transform.h"

NetCodeBase* NetCodeManager::GetService()
{
    return Instance()->service.get();
}

void NetCodeManager::SetBinding(SyncSimulation::NetCodeType type)
{
    Replace(std::make_unique<NetCode>(), type);
}

void NetCodeManager::ReleaaseBinding()
{
    for (const Transform* child : transform->Children())
        Destroy(child->object);
    Replace(std::make_unique<NetCodeBase>(), SyncSimulation::NetCodeType::None);
}

void NetCodeManager::Replace(std::unique_ptr<NetCodeBase> next, SyncSimulation::NetCodeType type)
{
    if (service)
        service->Release();
    SyncClock::current = next.get();
    service = std::move(next);
    service->Initialize(type);
}

void NetCodeManager::OnCreated()
{
    if (!service)
        ReleaaseBinding();
}

void NetCodeManager::OnFixedStep()
{
    service->Update();
    service->LateUpdate();
}

void NetCodeManager::OnDestroyed()
{
    ReleaaseBinding();
}
