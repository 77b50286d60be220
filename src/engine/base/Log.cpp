#include "engine/base/Log.h"

#include "engine/base/Assert.h"
#include "engine/base/Fields.h"

#include <cstdio>
#include <mutex>

namespace engine {
namespace {
constinit std::recursive_mutex s_lock; // statics write lines, too, before and after everything else
constexpr const char* Names[] = {"info", "warning", "error", "exception"};

// Names and texts from outside can't begin a line of their own, nor steer the terminal.
std::string OneLine(std::string_view text)
{
    std::string line(text);
    for (char& c : line)
        if (static_cast<uint8_t>(c) < ' ' || c == '\x7f')
            c = ' ';
    return line;
}
} // namespace

constinit Event<LogLevel, std::string> Log::written(s_lock);
constinit Event<std::string> Log::unhandled(s_lock);

void Log::Write(LogLevel level, std::string_view text)
{
    const std::string line = OneLine(text), shown = fmt::format("[{}] {}\n", Names[static_cast<int32_t>(level)], line);
    std::fwrite(shown.data(), 1, shown.size(), stderr); // may fail: the terminal may be closed, the disk full
    thread_local bool isTelling = false;                // what a listener writes goes no further
    if (isTelling)
        return;
    isTelling = true;
    written.Raise(level, line);
    isTelling = false;
}

void LogException(std::string_view where)
{
    ASSERT(std::current_exception(), "only a catch block has an exception to log");
    try {
        throw;
    } catch (const std::exception& error) {
        Log::Write(LogLevel::Exception, fmt::format("{}: {}", where, error.what()));
    } catch (...) {
        Log::Write(LogLevel::Exception, fmt::format("{}: an unknown exception", where));
    }
}

void LogListenerException(const Object* owner)
{
    LogException(owner ? fmt::format("{}, as a listener", Lists::ReadableName(typeid(*owner))) : "a listener");
}
} // namespace engine
