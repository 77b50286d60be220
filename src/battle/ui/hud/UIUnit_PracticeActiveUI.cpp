#include "battle/ui/hud/UIUnit_PracticeActiveUI.h"

#include "battle/netcode/loop/NetCodeBase.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "core/scene/EngineExts.h"

REGISTER(UIUnit_PracticeActiveUI);

void UIUnit_PracticeActiveUI::SetActiveObjects()
{
    const NetCodeBase* service = NetCodeManager::View();
    const bool isPractice = service && service->netCodeType == SyncSimulation::NetCodeType::Practice;
    EngineExts::SafeSetActive(activeObjects, isPractice);
    EngineExts::SafeSetActive(deactiveObjects, !isPractice);
}
