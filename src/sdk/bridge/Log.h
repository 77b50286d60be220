#pragma once
#include <cstdint>
#include <string>

#include <nlohmann/json_fwd.hpp>

namespace VelquorS {
// The SDK's own log. Debug lines and warnings appear only while Configuration::GetUseLog is on.
struct Log {
    static void Debug(std::string_view message);
    static void Warning(std::string_view message);
    static void Error(std::string_view message);

    // Nothing calls this yet.
    static void SendGameLog(int32_t logId, int32_t detailId, const std::string& pcSeq,
                            const nlohmann::ordered_json& logDataDic);
};
} // namespace VelquorS
