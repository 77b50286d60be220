#include "battle/combat/managers/CharacterUpdateManager.h"

#include "battle/combat/managers/CharacterManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/timers/TimerManager.h"
#include "battle/netcode/loop/NetCodeManager.h"

REGISTER(CharacterUpdateManager);

void CharacterUpdateManager::OnFixedStep()
{
    const NetCodeBase* netcode = NetCodeManager::GetService();
    if (netcode->m_enableSync || netcode->netCodeType == SyncSimulation::NetCodeType::Judge)
        return;
    CharacterManager* fighters = CharacterManager::Instance();
    fighters->LocalUpdate();
    ProjectileManager::Instance()->LocalUpdate();
    fighters->SyncLocalUpdate();
    InGameManager::Instance()->LocalUpdate();
    TimerManager::Instance()->LocalUpdate();
    fighters->LocalLateUpdate();
}
