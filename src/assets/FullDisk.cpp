#include "assets/FullDisk.h"

#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/views.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "net/Controller_NetworkError.h"
#include "net/UIPopup_NetworkError_canvas.h"

void ShowFullDisk()
{
    if (!UIManager::Instance)
        return ShowFullDiskEarly(SceneManager::RestartGame);
    UIManager::Instance->ShowSystemMsg_CustomButton(
        StringDefine::SystemWarning08(), FormatTag("System.NoSpaceWarning.Popup.Text1.Name"),
        FormatTag("System.Network.Button01.Name"), "", SystemMsgType::Type_OKONLY, SceneManager::RestartGame,
        SceneManager::RestartGame);
}

void ShowFullDiskEarly(std::function<void()> secondButton)
{
    using Popup = Controller_NetworkError;
    const std::string text = FormatTag("BuildSystem.NoSpaceWarning.Popup.Text1.Name");
    const auto explain = [text](UIPopup_NetworkError_canvas* popup) { popup->SetDescription(text); };
    Popup::ShowNetworkErrorMessage(Popup::NetworkErrorState::IOError,
                                   {Popup::ServerType::CDN, Popup::DetailReason::DownloadFail, text},
                                   SceneManager::RestartGame, std::move(secondButton), explain);
}
