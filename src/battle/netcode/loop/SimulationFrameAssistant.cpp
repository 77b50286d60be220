#include "battle/netcode/loop/SimulationFrameAssistant.h"

#include "app/settings/OptionManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "core/ids/battle.h"
#include "core/ids/settings.h"
#include "core/math/FloatCompare.h"
#include "core/text/StringFormatter.h"
#include "engine/scene/World.h"
#include "engine/system/Application.h"

namespace SyncSimulation {
static float ResolutionOption()
{
    return OptionManager::Instance()->GetValue(SettingType::Resolution);
}

void SimulationFrameAssistant::EnterIngame()
{
    notiMessage = false;
    defaultOptionValue = ResolutionOption();
}

void SimulationFrameAssistant::SimulationUpdate()
{
    InGameManager* battle = InGameManager::Instance();
    if (notiMessage || !battle->playStarted || battle->averageFrame > Application::Machine().frameRate / 2)
        return;
    notiMessage = true;
    UIView_DuelInterface* hud = battle->DuelInterface();
    if (hud && NetCodeManager::GetService()->netCodeType != NetCodeType::Practice)
        hud->ShowMessage(FormatTag("System.Corvane.TimeNotice.Etc.NeedSetOption.01.Name"), 3, ids::Priority::Low);
}

// --- Nothing calls these yet ---

void SimulationFrameAssistant::SetGraphicOption(float value)
{
    int32_t frameRate = 30;
    if (!FloatCompare::LessThan(value, 1))
        frameRate = 60;
    else if (!FloatCompare::LessThan(value, 0.5f))
        frameRate = 45;
    Application::Machine().frameRate = frameRate;
    OptionManager::Instance()->SetGraphicOption(value);
}

void SimulationFrameAssistant::ApplyAssistLevel()
{
    switch (assistLevel) {
    case AssistLevel::Level0:
        skipCreateEffect = false;
        SetGraphicOption(defaultOptionValue);
        return ShowPostProcessing(true);
    case AssistLevel::Level1:
        if (ResolutionOption() >= 1)
            SetGraphicOption(0.5f);
        return ShowPostProcessing(false);
    case AssistLevel::Level2: return;
    case AssistLevel::Level3:
        if (ResolutionOption() >= 0.5f)
            SetGraphicOption(0);
        return;
    case AssistLevel::Level4:
    case AssistLevel::Level5: skipCreateEffect = assistLevel == AssistLevel::Level5; return;
    }
}

void SimulationFrameAssistant::ShowPostProcessing(bool isShown)
{
    if (!volumeObject)
        volumeObject = World::FindByName(VolumeObjectName);
    if (volumeObject)
        volumeObject->SetActive(isShown);
}
} // namespace SyncSimulation
