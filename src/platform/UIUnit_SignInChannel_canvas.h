#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "engine/scene/Child.h"

// The entry of one sign-in channel, which shows whether the account is linked with it.
class UIUnit_SignInChannel_canvas : public UIBase {
public:
    // Reads the channel's state.
    void Initialize() override;

    // Does nothing when `channel` is another than the entry's.
    void SetConnectedState(SNSManager_Channel channel, bool connected);

    // Without a network, offers to try again.
    void OnClickSignIn();
    void OnClickEmailSetting();

    std::function<void(SNSManager_Channel)> m_onClickSignIn;

    SNSManager_Channel m_channel{};
    Child<SceneObject> m_objConnected;
    Child<SceneObject> m_objNotConnected;

    // Only the e-mail entry has this button.
    Ref<SceneObject> m_objEmailSetting;
    FIELDS_OF(UIUnit_SignInChannel_canvas, UIBase, m_channel, m_objConnected, m_objNotConnected, m_objEmailSetting)
    METHODS(UIUnit_SignInChannel_canvas, OnClickSignIn, OnClickEmailSetting)
};
