#include "platform/UIPopup_ConnectChannelInfo_canvas.h"

#include "app/popups/Notice.h"
#include "app/ui/UIManager.h"
#include "core/ids/platform.h"
#include "core/ids/scenes.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/battle/RankTable.h"
#include "engine/ui/Text.h"
#include "platform/SNSManager.h"
#include "sdk/session/Session.h"
#include "startup/VelquorSLogic.h"

REGISTER(UIUnit_ConnectChannelInfo_canvas);
REGISTER(UIPopup_ConnectChannelInfo_canvas, "P_ConnectChannelInfo_canvas");

void UIUnit_ConnectChannelInfo_canvas::ShowOtherAccount(const ChannelAccount& account, int32_t channelCode)
{
    m_txtNickname->text = account.nickname;
    m_unitAccountIcon->SetAccountIcon(account.icon.Index, account.frame.Index);
    ShowChannel(channelCode);
    m_txtRank->text = std::to_string(account.accountLevel);
    m_txtLastLoginTime->text = ToReadableStringPastTime(account.lastConnectTime);
}

void UIUnit_ConnectChannelInfo_canvas::ShowOwnAccount()
{
    int32_t rank = 0;
    TableData::RankTable::GetRank(MyInfo::Account()->Exp, rank);
    m_txtNickname->text = MyInfo::Account()->Nickname;
    m_unitAccountIcon->SetAccountIcon();
    ShowChannel(VelquorSLogic::IsConnectedChannel() ? VelquorSLogic::ChannelCodeList().front() : 0);
    m_txtRank->text = std::to_string(rank);
    m_txtLastLoginTime->text = FormatTag("System.Corvane.ContinueData_Period04.Name");
}

void UIUnit_ConnectChannelInfo_canvas::ShowChannel(int32_t channelCode)
{
    using enum SNSManager_Channel;
    constexpr SNSManager_Channel Marked[] = {Mail, GoogleSignIn, SigninWithApple};
    for (size_t mark = 0; mark < std::size(Marked) && mark < m_objChannels.size(); ++mark)
        m_objChannels[mark]->SetActive(SNSManager::GetChannelCode(Marked[mark]) == channelCode);
}

std::string UIUnit_ConnectChannelInfo_canvas::ToReadableStringPastTime(DateTime time)
{
    const TimeSpan past = -DateTimeExts::GetRemainTime(time);
    if (past.Days() > 0)
        return FormatTag("System.Corvane.ContinueData_Period01.Name", past.Days());
    if (past.Hours() > 0)
        return FormatTag("System.Corvane.ContinueData_Period02.Name", past.Hours());
    if (past.Minutes() > 0)
        return FormatTag("System.Corvane.ContinueData_Period03.Name", past.Minutes());
    return FormatTag("System.Corvane.ContinueData_Period04.Name");
}

void UIPopup_ConnectChannelInfo_canvas::SetData(ChannelAccount other, VelquorS::ChannelConnectOption option)
{
    m_ChannelConnectOption = std::move(option);
    m_nick1 = other.nickname;
    m_nick2 = MyInfo::Account()->Nickname;
    m_Left->ShowOtherAccount(other, m_ChannelConnectOption.ChannelCode);
    m_Right->SetActive(!m_nick2.empty());
    if (!m_nick2.empty())
        m_Right->ShowOwnAccount();
}

void UIPopup_ConnectChannelInfo_canvas::OnClickLoadData()
{
    std::string question = FormatTag("System.Sdk.SnsContinuePopup10.Name", m_nick1) + "\n";
    if (!m_nick2.empty()) {
        const bool canReturn = VelquorSLogic::IsConnectedChannel();
        question +=
            FormatTag(canReturn ? "System.Sdk.SnsContinuePopup11.Name" : "System.Sdk.SnsContinuePopup12.Name", m_nick2);
    }
    const auto load = [option = m_ChannelConnectOption] {
        VelquorS::Session::Instance()->SelectChannelConnectOption(option, OnLoadAnswered);
    };
    UIManager::Instance->ShowSystemMsg(StringDefine::SystemWarning08(), question, SystemMsgType::Type_OkCancel, load,
                                       nullptr);
}

void UIPopup_ConnectChannelInfo_canvas::OnLoadAnswered(const VelquorS::MaybeResult& answer)
{
    using VelquorS::Result;
    const int32_t code = answer ? answer->Code : Result::UNKNOWN;
    if (code == Result::SUCCESS)
        return SNSManager::RestartAsOtherAccount();
    const bool isOffline =
        code == Result::NETWORK_UNAVAILABLE || code == Result::TIMEOUT || code == Result::NETWORK_ERROR;
    Notice(isOffline ? "BuildSystem.NetworkError.Text5.Name" : "BuildSystem.Sdk.ETC01.Name", 3);
}

void UIPopup_ConnectChannelInfo_canvas::OnClickClose()
{
    const Then<const VelquorS::MaybeResult&> close{this, [this](const VelquorS::MaybeResult&) { Close(); }};
    if (!SNSManager::SelectCancelOption(close))
        Close();
}
