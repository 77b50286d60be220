#include "sdk/kits/CommonLog.h"

#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit CommonLogKit{.name = "CommonLog",
                                  .word = "commonLog",
                                  .version = CommonLog::VERSION,
                                  .javaClass = "com.velquor.engine.log.VQGLogEngine"};

void CommonLog::SetCommonLogUpdateEventDelegate(UpdateEventDelegate callback)
{
    CommonLogKit.Trace("SetCommonLogUpdateEventDelegate");
    const auto read = [callback](const CallbackMessage&) { callback(); };
    const int32_t handler =
        CommonLogKit.Listen(bool(callback), "[CommonLogCallback] CommonLogUpdateEventCallback : ", read);
    CommonLogKit.Call("setCommonLogUpdateEventDelegate", {handler});
}

void CommonLog::GetElements(ElementsDelegate callback)
{
    CommonLogKit.Trace("GetElements");
    const auto read = [callback](const CallbackMessage& message) { callback(message.GetString("elements")); };
    CommonLogKit.Call("getElements",
                      {CommonLogKit.Listen(bool(callback), "[CommonLogCallback] ElementsCallback : ", read)});
}

// --- Nothing calls these yet ---

void CommonLog::SendGameLog(int32_t logId, int32_t detailId, const std::string& pcSeq, const Json& logDataDic)
{
    CommonLogKit.Trace(GameLogLine(logId, detailId, pcSeq, logDataDic));
    CommonLogKit.Call("sendGameLog", {logId, detailId, pcSeq, JsonArgument(logDataDic)});
}
} // namespace VelquorS
