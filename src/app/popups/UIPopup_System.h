#pragma once
#include "app/ui/PopupBase.h"
#include "core/ids.h"

// The dialog for the system's own messages. It stays on top of all other popups, and a new message replaces the one
// that it shows.
class UIPopup_System : public PopupBase {
public:
    using Action = std::function<void()>;

    // The actions run after the popup has closed. When the popup has to be loaded first, the message follows later and
    // the result is null. `opened` gets the popup in both cases.
    static UIPopup_System* Open(std::string title, std::string text, SystemMsgType type, Action ok = {},
                                Action cancel = {}, std::function<void(UIPopup_System&)> opened = {});

    void SetTitle(std::string text);
    void SetMsg(std::string text);
    void SetOkText(std::string text);
    void SetCancelText(std::string text);
    void SetAction(Action ok, Action cancel);
    void SetButtonByMsgType(SystemMsgType type);

    void OnClickOK() { CloseAndRun(m_onClickOK); }

    void OnClickCancel() { CloseAndRun(m_onClickCancel); }

    // Acts as OK, as cancel or as neither, by the message's type.
    void OnClickBackKey();

    void OnClickClose() override { OnClickBackKey(); }

private:
    void CloseAndRun(Action action);

    Action m_onClickOK;
    Action m_onClickCancel;
    SystemMsgType m_msgType{};

    Child<Button> m_objOkBtn;
    Child<Button> m_objCancelBtn;
    Child<Button> m_objBackBtn;
    Child<Text> m_txtTitle;
    Child<Text> m_txtMsg;
    Child<Text> m_txtOk;
    Child<Text> m_txtCancel;

    // The bar behind the title, which isn't drawn when there is no title.
    Ref<Image> m_titleBar;
    FIELDS_OF(UIPopup_System, PopupBase, m_objOkBtn, m_objCancelBtn, m_objBackBtn, m_txtTitle, m_txtMsg, m_txtOk,
              m_txtCancel, m_titleBar)
    METHODS(UIPopup_System, (OnClickOK, m_objOkBtn), (OnClickCancel, m_objCancelBtn))
};
