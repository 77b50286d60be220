#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"

#include <string>

#include <nlohmann/json_fwd.hpp>

namespace Ombrine {
using Context = ids::Ombrine_Context;

// Marks the steps of the start for the publisher's log. No log endpoint is connected, so marks and logs go nowhere.
struct VqsLog {
    static void Breadcomb(Context) {}

    static void Breadcomb(int32_t) {}

    static void Trace(std::string_view trace) { Trace(Context::None, trace); }

    static void Trace(Context, std::string_view) {}

    static void Trace(int32_t, std::string_view) {}

    static void SendGameLog(int32_t /*logId*/, int32_t /*detailId*/, std::string_view /*pcSeq*/,
                            const nlohmann::ordered_json& /*logDataDic*/)
    {}

    static void _OnGameRestart() { ++s_seq; }

    // Nothing calls these yet.

    // The local time, as in 2024-05-01T13:45:07.
    static std::string NowDateTime();

    static void SendDownloadFailedLog(std::string_view /*url*/) {}

    static void SendDownloadRetryLog(std::string_view /*url*/) {}

    // When the process began, in seconds since 1970.
    static const int64_t s_timestamp;

    // How often the game has restarted in this process.
    static inline int32_t s_seq = 0;
};
} // namespace Ombrine
