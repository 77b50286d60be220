#pragma once
#include "data/messages/MessageFwd.h"
#include "net/web/WebCall.h"

#include <vector>

// The calls that write to the publisher's game log. A record waits when the player's number or the SDK's common log is
// still unknown. The player never hears of a failure, and a failed record is not sent again.
class LogCalls {
public:
    // One record of the log.
    struct VelquorS_LogInfo {
        int32_t id = 0;
        int32_t detailId = 0;
        int64_t totalPlayTime = 0; // seconds since the previous record
        std::string log;
    };

    // `log` is the text of a JSON object.
    void InternalSend_VelquorS_Log_Json(int32_t id, int32_t detailId, int64_t totalPlayTime, std::string log);

    // Sends the records that have waited, even if there is no common log yet. Does nothing for 0.
    void InternalResolveVelquorSLogQueue(uint64_t usn);

    // Each step is sent once per installation and account.
    void Send_VSL_Funnel(VelquorFunnelType step);

    // Returns the step for the start of the next online duel, or FunnelMax after the fifth.
    static VelquorFunnelType ConvertPvPFunnelType();

    static VelquorFunnelType ConvertPvPEndFunnelType();
    void Send_VSL_ChannelConnect(std::string_view channel);
    void Send_VSL_WalletConnect();

    // Nothing calls these yet.
    void Send_VSL_Tutorial(bool isSkipped, bool isCompulsory, VelquorS_TutorialType type, int32_t tutorialIndex);
    void Send_VSL_ShopFirstOpen();
    void Send_VSL_ShopEntrance(int32_t shopType, int32_t stayTime, VelquorS_ShopEntranceType type);
    void Send_VSL_PersonalEntrance();
    void Send_VSL_Championship(int32_t playMode, int32_t tcpServerId, int32_t matchFlag, int64_t opponentUsn);
    void Send_VSL_GameOptionSetting(VelquorS_GraphicQuality quality, VelquorS_ControlType controlType,
                                    VelquorS_ControlHand hand, bool autoTargeting);

    // The records that wait. They outlive a restart, because no step is recorded twice.
    static inline std::vector<VelquorS_LogInfo> m_queuedVelquorSLog;
};
