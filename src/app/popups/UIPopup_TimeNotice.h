#pragma once
#include "app/ui/PopupBase.h"

// A toast: a short text that closes itself after a while.
class UIPopup_TimeNotice : public PopupBase {
public:
    // Shows `text` for `duration` seconds of real time. Calls `closed` when the time is up, or when the player or a
    // popup that opens ends the notice, but not when another notice or a view takes its place.
    static void Open(std::string text, float duration, Then<> closed = {});

    bool Shows(std::string_view text) const;

    void OnFrame() override;
    void OnClickClose() override;

private:
    void SetData(std::string text, float duration, Then<> closed);

    Then<> onCloseCallback;
    float m_duration = 0;  // seconds
    float m_deltatime = 0; // seconds since the notice opened

    Child<Text> m_content;
    FIELDS_OF(UIPopup_TimeNotice, PopupBase, m_content)
};
