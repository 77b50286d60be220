#pragma once
#include "app/ui/PopupBase.h"
#include "lobby/profile/UIUnit_AccountIcon.h"
#include "net/web/calls/ChannelAccount.h"
#include "sdk/bridge/Result.h"
#include "sdk/session/SessionRecords.h"

// The card of one account in the comparison.
class UIUnit_ConnectChannelInfo_canvas : public UIBase {
public:
    void ShowOtherAccount(const ChannelAccount& account, int32_t channelCode);
    void ShowOwnAccount();

    // Says how long ago that was, in its largest unit.
    static std::string ToReadableStringPastTime(DateTime time);

private:
    void ShowChannel(int32_t channelCode);

    Child<Text> m_txtNickname;
    Child<Text> m_txtLastLoginTime;
    Child<Text> m_txtRank;
    Child<UIUnit_AccountIcon> m_unitAccountIcon;

    // The marks of e-mail, Google and Apple.
    std::vector<Child<SceneObject>> m_objChannels{3};
    FIELDS_OF(UIUnit_ConnectChannelInfo_canvas, UIBase, m_txtNickname, m_txtLastLoginTime, m_txtRank, m_unitAccountIcon,
              m_objChannels)
};

// Shows the account that a channel already belongs to beside the present one, and lets the player switch to it.
class UIPopup_ConnectChannelInfo_canvas : public PopupBase {
public:
    void SetData(ChannelAccount other, VelquorS::ChannelConnectOption option);

    // Abandons the link.
    void OnClickClose() override;

private:
    void OnClickLoadData();
    static void OnLoadAnswered(const VelquorS::MaybeResult& answer);

    VelquorS::ChannelConnectOption m_ChannelConnectOption;

    // The nicknames of the other account and of the present one.
    std::string m_nick1;
    std::string m_nick2;

    Child<UIUnit_ConnectChannelInfo_canvas> m_Left;
    Child<UIUnit_ConnectChannelInfo_canvas> m_Right;
    FIELDS_OF(UIPopup_ConnectChannelInfo_canvas, PopupBase, m_Left, m_Right)
    METHODS(UIPopup_ConnectChannelInfo_canvas, OnClickLoadData)
};
