#include "sdk/bridge/Log.h"

#include "sdk/bridge/Configuration.h"
#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit LogKit{.name = "Log", .word = "log"};

void Log::Debug(std::string_view message)
{
    if (Configuration::GetUseLog())
        engine::Log::Write(LogLevel::Info, message);
}

void Log::Warning(std::string_view message)
{
    if (Configuration::GetUseLog())
        engine::Log::Write(LogLevel::Warning, message);
}

void Log::Error(std::string_view message)
{
    engine::Log::Write(LogLevel::Error, message);
}

// --- Nothing calls these yet ---

void Log::SendGameLog(int32_t logId, int32_t detailId, const std::string& pcSeq, const Json& logDataDic)
{
    LogKit.Trace(GameLogLine(logId, detailId, pcSeq, logDataDic));
    LogKit.Call("sendGameLog", {logId, detailId, pcSeq, JsonArgument(logDataDic)});
}
} // namespace VelquorS
