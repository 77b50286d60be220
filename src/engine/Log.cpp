#include "engine/Log.h"
#include "engine/Object.h"

#include <cstdio>
#include <mutex>

namespace engine {
namespace {
constinit std::recursive_mutex s_lock;              // statics write lines, too, before and after everything else
constexpr const char* Names[] = {"info", "warning", "error", "exception"};
}

constinit Event<LogLevel, std::string> Log::written(s_lock);
constinit Event<std::string> Log::unhandled(s_lock);

void Log::Write(LogLevel level, std::string_view text)
{
    fmt::print(stderr, "[{}] {}\n", Names[static_cast<int32_t>(level)], text);
    thread_local bool isTelling = false;            // what a listener writes goes no further
    if (isTelling) return;
    isTelling = true;
    written.Raise(level, std::string(text));
    isTelling = false;
}

void LogException(std::string_view where)
{
    try {
        throw;
    } catch (const std::exception& error) {
        Log::Write(LogLevel::Exception, fmt::format("{}: {}", where, error.what()));
    } catch (...) {
        Log::Write(LogLevel::Exception, fmt::format("{}: an unknown exception", where));
    }
}
}
