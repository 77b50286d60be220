#pragma once
#include "battle/Fwd.h"

#include <map>
#include <string>

// One buff, as a debugging tool lists it.
struct BuffLog {
    GameData::BattleData* owner = nullptr;
    std::string ownerName;
    int32_t buffIndex = 0;
    std::string subType;
    float duration = 0;
    float stat = 0;
    float buffPower = 0;
    bool isDeactive = false;
};

// The buffs by their unique keys. The shipped game records none, so only a tool that fills `m_dicLog` finds any.
struct BuffLogList {
    static void AddLog(int32_t /*uniqueKey*/, const BuffLog&) {}

    // Sets `isDirty` also for an unknown key.
    static void DeactiveLog(int32_t uniqueKey);

    static void RefreshLog(int32_t uniqueKey, float duration, float power);

    static void Clear() { m_dicLog.clear(); }

    static size_t Count() { return m_dicLog.size(); }

    static const std::map<int32_t, BuffLog>& GetValueList() { return m_dicLog; }

    static inline bool isDirty = false;
    static inline std::map<int32_t, BuffLog> m_dicLog;
};
