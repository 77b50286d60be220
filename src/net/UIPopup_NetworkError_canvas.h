#pragma once
#include "app/ui/UIBase.h"
#include "app/ui/UIManager.h"
#include "engine/scene/Child.h"

// Shows a network error with up to two buttons. Controller_NetworkError opens, fills and closes it.
class UIPopup_NetworkError_canvas : public UIBase, public IFocusPopup {
public:
    void SetTitle(std::string_view tag);
    void SetDescription(std::string text);
    void SetCallback(std::function<void()> ok, std::function<void()> cancel);

    // Each of these also ends a countdown.
    void SetNoButton();
    void SetOneButton(std::string_view tag);
    void SetTwoButton(std::string_view okTag, std::string_view cancelTag);

    bool HasButtons() const;

    // Counts down on the OK button in real time, and then presses it.
    void SetAutoOk(float seconds);
    void CancelAutoOk();

    void OnClickOK();
    void OnClickCancel();
    bool EscapeEvent() override;

private:
    Routine CountDown(double endTime);

    RoutineHandle m_autoOkWaiter;

    // The text of the OK button without the countdown.
    std::string m_okButtonLabel;

    std::function<void()> m_okCallback;
    std::function<void()> m_cancelCallback;

    Child<Button> m_buttonOK;
    Child<Button> m_buttonCancel;
    Child<Text> m_lblOk;
    Child<Text> m_lblCancel;
    Child<Text> m_lblDesc;
    Child<Text> m_txtTitle;
    FIELDS_OF(UIPopup_NetworkError_canvas, UIBase, m_buttonOK, m_buttonCancel, m_lblOk, m_lblCancel, m_lblDesc,
              m_txtTitle)
    METHODS(UIPopup_NetworkError_canvas, (OnClickOK, m_buttonOK), (OnClickCancel, m_buttonCancel))
};
