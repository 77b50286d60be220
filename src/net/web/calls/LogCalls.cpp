#include "net/web/calls/LogCalls.h"

#include "app/services/GameDefine.h"
#include "app/settings/LocalPrefsManager.h"
#include "core/ids/net.h"
#include "data/model/account/MyInfo.h"
#include "net/web/JsonUtil.h"
#include "net/web/Post.h"
#include "sdk/kits/VqsLog.h"

namespace {
const bool s_resetsLogQueue = OnReset([] { LogCalls::m_queuedVelquorSLog.clear(); }, /*forTestsOnly=*/true);

void PostLogRecord(uint64_t usn, const LogCalls::VelquorS_LogInfo& record)
{
    JsonUtil::StartObject();
    JsonUtil::Key("pcSeq").Value(static_cast<int64_t>(usn));
    JsonUtil::Key("id").Value(record.id);
    JsonUtil::Key("detailId").Value(record.detailId);
    JsonUtil::Key("totalPlayTime").Value(record.totalPlayTime);
    JsonUtil::Key("log").Value(record.log);
    JsonUtil::Key("commonLog").Value(MyInfo::VelquorS_CommonLog);
    JsonUtil::EndObject();
    NetworkManager::WEB<WebPipeline>()->SendPacketJson_BypassCrypt(
        "torvask/send", JsonUtil::PullJson(), {}, {.showIndicator = false, .showRetryPopup = false, .goesLast = true});
}

// Closes the object that is open in JsonUtil, and sends it as a record's body.
void SendOpenLogRecord(LogCalls& calls, int32_t id, int32_t detailId)
{
    JsonUtil::EndObject();
    calls.InternalSend_VelquorS_Log_Json(id, detailId, GameDefine::AppRunningTime(), JsonUtil::PullJson());
}

VelquorFunnelType FirstUnsentStep(std::initializer_list<VelquorFunnelType> steps)
{
    const auto unsent = std::ranges::find_if_not(steps, LocalPrefsManager::ContainSendFunnelLog);
    return unsent == steps.end() ? VelquorFunnelType::FunnelMax : *unsent;
}

std::string_view LetterOf(VelquorS_GraphicQuality quality)
{
    switch (quality) {
    case VelquorS_GraphicQuality::Low: return "L";
    case VelquorS_GraphicQuality::Middle: return "M";
    default: return "H";
    }
}
} // namespace

void LogCalls::InternalSend_VelquorS_Log_Json(int32_t id, int32_t detailId, int64_t totalPlayTime, std::string log)
{
    VelquorS_LogInfo record{id, detailId, totalPlayTime, std::move(log)};
    const uint64_t usn = MyInfo::Account()->Usn;
    if (usn == 0 || MyInfo::VelquorS_CommonLog.empty())
        m_queuedVelquorSLog.push_back(std::move(record));
    else
        PostLogRecord(usn, record);
}

void LogCalls::InternalResolveVelquorSLogQueue(uint64_t usn)
{
    if (usn == 0)
        return;
    for (const VelquorS_LogInfo& record : std::exchange(m_queuedVelquorSLog, {}))
        PostLogRecord(usn, record);
}

void LogCalls::Send_VSL_Funnel(VelquorFunnelType step)
{
    if (step == VelquorFunnelType::FunnelMax || LocalPrefsManager::ContainSendFunnelLog(step))
        return;
    JsonUtil::StartObject();
    JsonUtil::Key("FunnelType").Value(static_cast<int32_t>(step));
    SendOpenLogRecord(*this, 1, 10);
    LocalPrefsManager::SetSendFunnelLog(step);
}

VelquorFunnelType LogCalls::ConvertPvPFunnelType()
{
    using enum VelquorFunnelType;
    return FirstUnsentStep({FirstPvP, SecondPvP, ThirdPvP, FourthPvP, FifthPvP});
}

VelquorFunnelType LogCalls::ConvertPvPEndFunnelType()
{
    using enum VelquorFunnelType;
    return FirstUnsentStep({FirstPvPEnd, SecondPvPEnd, ThirdPvPEnd, FourthPvPEnd, FifthPvPEnd});
}

void LogCalls::Send_VSL_ChannelConnect(std::string_view channel)
{
    JsonUtil::StartObject();
    JsonUtil::Key("LinkedChannels").Value(channel);
    SendOpenLogRecord(*this, 1, 101);
}

void LogCalls::Send_VSL_WalletConnect()
{
    JsonUtil::StartObject();
    SendOpenLogRecord(*this, 1, 102);
}

// --- Nothing calls these yet ---

void LogCalls::Send_VSL_Tutorial(bool isSkipped, bool isCompulsory, VelquorS_TutorialType type, int32_t tutorialIndex)
{
    JsonUtil::StartObject();
    JsonUtil::Key("Level").Value(MyInfo::Account()->AccountLevel());
    JsonUtil::Key("Exp").Value(MyInfo::Account()->Exp);
    JsonUtil::Key("SkipState").Value(isSkipped ? "T" : "F");
    JsonUtil::Key("Compulsion").Value(isCompulsory ? "Y" : "N");
    JsonUtil::Key("Type").Value(static_cast<int32_t>(type));
    JsonUtil::Key("TutorialIDX").Value(tutorialIndex);
    JsonUtil::Key("TotalPlayTime").Value(GameDefine::AppRunningTime());
    SendOpenLogRecord(*this, 1, 33);
}

void LogCalls::Send_VSL_ShopFirstOpen()
{
    JsonUtil::StartObject();
    SendOpenLogRecord(*this, 2, 3);
}

void LogCalls::Send_VSL_ShopEntrance(int32_t shopType, int32_t stayTime, VelquorS_ShopEntranceType type)
{
    JsonUtil::StartObject();
    JsonUtil::Key("ShopType").Value(shopType);
    JsonUtil::Key("StayTime").Value(stayTime);
    JsonUtil::Key("Type").Value(static_cast<int32_t>(type));
    SendOpenLogRecord(*this, 2, 4);
}

void LogCalls::Send_VSL_PersonalEntrance()
{
    JsonUtil::StartObject();
    SendOpenLogRecord(*this, 2, 503);
}

void LogCalls::Send_VSL_Championship(int32_t playMode, int32_t tcpServerId, int32_t matchFlag, int64_t opponentUsn)
{
    JsonUtil::StartObject();
    JsonUtil::Key("Now").Value(Ombrine::VqsLog::NowDateTime());
    JsonUtil::Key("PlayMode").Value(std::to_string(playMode));
    JsonUtil::Key("GameTcpServerId").Value(tcpServerId);
    JsonUtil::Key("MatchFlag").Value(matchFlag);
    JsonUtil::Key("OpponentUSN").Value(opponentUsn);
    SendOpenLogRecord(*this, 3, 5);
}

void LogCalls::Send_VSL_GameOptionSetting(VelquorS_GraphicQuality quality, VelquorS_ControlType controlType,
                                          VelquorS_ControlHand hand, bool autoTargeting)
{
    JsonUtil::StartObject();
    JsonUtil::Key("GraphicQuality").Value(LetterOf(quality));
    JsonUtil::Key("ControlType").Value(controlType == VelquorS_ControlType::AType ? "A" : "B");
    JsonUtil::Key("ControlHand").Value(hand == VelquorS_ControlHand::LeftHand ? "L" : "R");
    JsonUtil::Key("AutoTargeting").Value(autoTargeting ? "Y" : "N");
    SendOpenLogRecord(*this, 140, 101);
}
