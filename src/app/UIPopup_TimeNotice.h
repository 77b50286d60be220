#pragma once
#include "app/PopupBase.h"

// A text that closes itself after some real seconds.
class UIPopup_TimeNotice : public PopupBase {
public:
    // Takes the place of a notice that is still shown, whose action is dropped.
    static void Open(std::string text, float duration, Then<> closed = {});

    void OnFrame() override;
    void OnClickClose() override;

private:
    void SetData(std::string text, float duration, Then<> closed);

    Then<> onCloseCallback;
    float m_duration = 0, m_deltatime = 0; // seconds to show it, and shown so far

    Child<Text> m_content;
    FIELDS_OF(UIPopup_TimeNotice, PopupBase, m_content)
};
