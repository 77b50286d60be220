#include "net/realtime/MulitplayUserInfo.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "core/ids/scenes.h"
#include "core/ids/tables.h"
#include "data/tables/system/ConfigTable.h"
#include "net/realtime/TCPLatency.h"

namespace TCPData {
// A duel with rollback stands a higher latency.
static int32_t BadLatencyLimit()
{
    using TableData::ConfigTable;
    using TableData::ConfigType;
    const bool isMatch =
        InGameManager::ModeType == ModeType::Multi_SingleMatch || InGameManager::ModeType == ModeType::Multi_TeamMatch;
    if (isMatch && ConfigTable::GetInt(ConfigType::RollbackUseMultiDuel) == 1)
        return ConfigTable::GetInt(ConfigType::PVPDuel_NetworkBadLatencyLimitRollback, 600);
    return ConfigTable::GetInt(ConfigType::PVPDuel_NetworkBadLatencyLimit, 300);
}

void MulitplayUserInfo::SetLatecny(int32_t milliseconds, int64_t badLatencyDurationTime)
{
    LatencyMilliSeconds = milliseconds;
    Telegram telegram(0, 0, TelegramMessage::UI::UIUpdate_Latency, AccountID);
    telegram.dataInt = static_cast<int32_t>(TCPLatency::GetStateByLatency(milliseconds));
    telegram.dataLong = milliseconds;
    telegram.dataLong2 = badLatencyDurationTime;
    MessageDispatcher::DispatchMessageToCenter(telegram);
    if (SceneManager::IsCurrentScene(SceneType::Multi_Duel) && milliseconds > BadLatencyLimit())
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIUpdate_NetworkStateBad,
                                                  TelegramArgs(AccountID, badLatencyDurationTime));
}
} // namespace TCPData
