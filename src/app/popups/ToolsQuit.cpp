#include "app/popups/ToolsQuit.h"

#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/scene/ToolsProgram.h"
#include "core/text/StringFormatter.h"

void Ombrine::Tools::ShowGameQuit()
{
    if (!UIManager::IsInstantiated())
        return GameQuit();
    UIManager::Instance->ShowSystemMsg(FormatTag("BuildSystem.Sdk.ContinuePopup16.Name"),
                                       FormatTag("BuildSystem.Sdk.ContinuePopup17.Name"), SystemMsgType::Type_OkCancel,
                                       GameQuit, {});
}
