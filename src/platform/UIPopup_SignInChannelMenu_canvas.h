#pragma once
#include "app/ui/PopupBase.h"
#include "core/ids.h"

class UIUnit_SignInChannel_canvas;

// Asks a guest at the title to link a sign-in channel.
class UIPopup_SignInChannelMenu_canvas : public PopupBase {
public:
    void Initialize() override;

    void SetCloseCallback(Then<> closed) { onCloseCallback = std::move(closed); }

    void SetConnectedState(SNSManager_Channel channel, bool connected);

    // Sorts the entries: e-mail, then the two platforms, then the guest.
    void SetGoogleUnitFirst();

    void OnClickClose() override;

    // The back key only shows a notice.
    bool EscapeEvent() override;

    // Sorts the entries in the same way, but with Apple before Google. Nothing calls this yet.
    void SetSIWAUnitFirst();

    FIELDS_OF(UIPopup_SignInChannelMenu_canvas, PopupBase)

private:
    void MoveToEnd(std::initializer_list<SNSManager_Channel> order);

    std::vector<Ref<UIUnit_SignInChannel_canvas>> m_unitSignInChannel;
    Then<> onCloseCallback;
};
