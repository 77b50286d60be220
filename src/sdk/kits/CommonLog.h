#pragma once
#include "sdk/bridge/Result.h"

#include <nlohmann/json_fwd.hpp>

namespace VelquorS {
// The publisher's common log elements: an opaque text that the game attaches to its own logs.
struct CommonLog {
    using UpdateEventDelegate = std::function<void()>;
    using ElementsDelegate = std::function<void(const MaybeText& elements)>;

    static constexpr const char* VERSION = "4.8.0.1.1";

    // The listener hears of every change of the elements.
    static void SetCommonLogUpdateEventDelegate(UpdateEventDelegate callback);
    static void GetElements(ElementsDelegate callback);

    // Nothing calls this yet.
    static void SendGameLog(int32_t logId, int32_t detailId, const std::string& pcSeq,
                            const nlohmann::ordered_json& logDataDic);
};
} // namespace VelquorS
