#include "app/popups/UIPopup_System.h"

#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/text/StringFormatter.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIPopup_System, "P_SystemPopup");

UIPopup_System* UIPopup_System::Open(std::string title, std::string text, SystemMsgType type, Action ok, Action cancel,
                                     std::function<void(UIPopup_System&)> opened)
{
    const Ref<UIManager> manager = UIManager::Instance;
    if (!manager) {
        Log::Error("a system message can't be shown: there is no UIManager");
        return nullptr;
    }
    const auto show = [=]() -> UIPopup_System* {
        auto* popup = dynamic_cast<UIPopup_System*>(manager->OpenPopupUI(eUIType::P_SystemPopup));
        if (!popup)
            return nullptr;
        popup->SetTitle(title);
        popup->SetMsg(text);
        popup->SetAction(ok, cancel);
        popup->SetButtonByMsgType(type);
        popup->SetOkText(FormatTag("BuildSystem.P_SystemMsgBox.Text.01.Name"));
        popup->SetCancelText(FormatTag("BuildSystem.P_SystemMsgBox.Text.02.Name"));
        if (opened)
            opened(*popup);
        return popup;
    };
    if (manager->IsLoadedUI(eUIType::P_SystemPopup))
        return show();
    manager->StartRoutine(manager->LoadUI(eUIType::P_SystemPopup, {}, /*onlyDownload=*/false, show));
    return nullptr;
}

void UIPopup_System::SetTitle(std::string text)
{
    if (m_titleBar)
        m_titleBar->SetEnabled(!text.empty());
    m_txtTitle->text = std::move(text);
}

void UIPopup_System::SetMsg(std::string text)
{
    m_txtMsg->text = std::move(text);
}

void UIPopup_System::SetOkText(std::string text)
{
    m_txtOk->text = std::move(text);
}

void UIPopup_System::SetCancelText(std::string text)
{
    m_txtCancel->text = std::move(text);
}

void UIPopup_System::SetAction(Action ok, Action cancel)
{
    m_onClickOK = std::move(ok);
    m_onClickCancel = std::move(cancel);
}

void UIPopup_System::SetButtonByMsgType(SystemMsgType type)
{
    m_msgType = type;
    const bool isQuestion = type != SystemMsgType::Type_OKONLY && type != SystemMsgType::Type_OKBack;
    m_objOkBtn->object->SetActive(true);
    m_objOkBtn->isFinal = isQuestion;
    m_objCancelBtn->object->SetActive(isQuestion);
    m_objBackBtn->object->SetActive(type != SystemMsgType::Type_OkCloseAndHideBack);
}

void UIPopup_System::OnClickBackKey()
{
    switch (m_msgType) {
    case SystemMsgType::Type_OKCancelBack:
    case SystemMsgType::Type_OKBack:
    case SystemMsgType::Type_AssetBundleDownloadError: return CloseAndRun({});
    case SystemMsgType::Type_OkCancel:
    case SystemMsgType::Type_CreateChannelConnection:
    case SystemMsgType::Type_OKCancelDirect: return OnClickCancel();
    default: return OnClickOK();
    }
}

void UIPopup_System::CloseAndRun(Action action)
{
    SetAction({}, {});
    Close();
    if (action)
        action();
}
