#include "sdk/bridge/Kit.h"

#include "engine/base/Reset.h"
#include "engine/system/Application.h"
#include "sdk/bridge/Configuration.h"

namespace VelquorS {
static std::map<std::string_view, Kit::Implementation> s_implementations;
static const bool s_resetsImplementations = OnReset([] { s_implementations.clear(); }, true);

Kit::Implementation Internal::ClassLoader::GetTargetClass(const Kit& kit)
{
    // A kit without Java methods needs no class.
    const bool hasClass = !kit.word.empty() && java::HasClass(kit.JavaClass());
    if (Application::Machine().platform != "Android" || (!hasClass && !kit.word.empty())) {
        engine::Log::Warning("[ClassLoader] Not supported platform");
        return {false, std::string(kit.fallbackVersion)};
    }
    if (!hasClass || kit.version.empty())
        return {true, "-"};
    return {true, java::As<std::string>(java::ReadStatic(kit.JavaClass(), "VERSION"))};
}

std::string Kit::JavaClass() const
{
    return javaClass.empty() ? fmt::format("com.velquor.engine.VQG{}Engine", name) : std::string(javaClass);
}

const Kit::Implementation& Kit::Impl() const
{
    if (const auto found = s_implementations.find(name); found != s_implementations.end())
        return found->second;
    const Implementation& chosen = s_implementations[name] = Internal::ClassLoader::GetTargetClass(*this);
    if (started)
        started();
    if (!version.empty())
        Trace(fmt::format("VQGEngine Version : {}({})", version, chosen.version));
    return chosen;
}

void Kit::Trace(std::string_view operation) const
{
    if (Configuration::GetUseLog())
        Log::Debug(fmt::format("[{}] {}", name, operation));
}

void Kit::TraceNotSupported() const
{
    if (IsAndroid())
        Log::Debug(fmt::format("[{}Android] not supported API", name));
}

java::Value Kit::Call(std::string_view operation, java::Arguments arguments) const
{
    if (!IsAndroid())
        return {};
    return java::CallStatic(JavaClass(), fmt::format("vqg_{}_{}", word, operation), std::move(arguments));
}

java::Value Kit::Run(std::string operation, java::Arguments arguments, std::string_view details) const
{
    Trace(operation + std::string(details));
    operation[0] = static_cast<char>(std::tolower(operation[0]));
    return Call(operation, std::move(arguments));
}

int32_t Kit::Listen(bool isAwaited, std::string logPrefix, CallbackManager::OnResponse read) const
{
    if (!IsAndroid() || !isAwaited)
        return 0;
    return CallbackManager::AddHandler(
        [logPrefix = std::move(logPrefix), read = std::move(read)](const CallbackMessage& message) {
            // A product list or a history is long, so its text is made only for a log that is wanted.
            if (!logPrefix.empty() && Configuration::GetUseLog())
                Log::Debug(logPrefix + message.ToLogText());
            read(message);
        });
}

int32_t Kit::Listen(std::string logPrefix, ResultDelegate callback) const
{
    return Listen(bool(callback), std::move(logPrefix),
                  [callback](const CallbackMessage& message) { callback(message.GetResult()); });
}

java::Value JsonArgument(const Json& value)
{
    if (value.is_null())
        return {};
    return Utils::ToJson(value);
}

std::string GameLogLine(int32_t logId, int32_t detailId, const std::string& pcSeq, const Json& logDataDic)
{
    return fmt::format("SendGameLog logId:{}, detailId:{}, pcSeq:{}, logDataDic:{}", logId, detailId, pcSeq,
                       logDataDic.is_null() ? "" : "map");
}

// --- Nothing calls these yet ---

bool Internal::ClassLoader::ContainsKit(const std::string& className)
{
    return java::As<bool>(java::CallStatic("com.velquor.engine.VQGEnginePlayer", "containsKit", {className}));
}

void Kit::Refuse(std::string_view operation) const
{
    Trace(operation);
    TraceNotSupported();
}
} // namespace VelquorS
