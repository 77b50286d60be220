#include "unused/battle/BuffLog.h"

static const bool s_resetsBuffLog = OnReset([] {
    BuffLogList::Clear();
    BuffLogList::isDirty = false;
});

void BuffLogList::DeactiveLog(int32_t uniqueKey)
{
    isDirty = true;
    const auto log = m_dicLog.find(uniqueKey);
    if (log != m_dicLog.end())
        log->second.isDeactive = true;
}

void BuffLogList::RefreshLog(int32_t uniqueKey, float duration, float power)
{
    const auto log = m_dicLog.find(uniqueKey);
    if (log == m_dicLog.end())
        return;
    log->second.duration = duration;
    log->second.buffPower = power;
}
