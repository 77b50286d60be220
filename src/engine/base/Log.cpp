#include "engine/base/Log.h"

#include "engine/base/Assert.h"
#include "engine/base/Fields.h"
#include "engine/base/KeptLog.h"

#include <atomic>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <mutex>

#include <unistd.h>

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

// The latest lines that were not shown. Signal handlers and statics use this, so nothing is allocated or freed.
struct KeptLines {
    void Add(std::string_view line)
    {
        for (const char c : line)
            bytes[end++ % sizeof bytes] = c;
    }

    // Shows the lines and forgets them.
    void Show()
    {
        const size_t size = std::min(end, sizeof bytes);
        const size_t first = (end - size) % sizeof bytes;
        const size_t beforeWrap = std::min(size, sizeof bytes - first);
        const bool isShown =
            write(STDERR_FILENO, bytes + first, beforeWrap) >= 0 && write(STDERR_FILENO, bytes, size - beforeWrap) >= 0;
        end = isShown ? 0 : end;
    }

    char bytes[16 * 1024] = {};
    size_t end = 0;
};

constinit KeptLines s_kept;
constinit std::mutex s_keptLock;
constinit std::atomic<bool> s_keepsLog = false;

void ShowOrKeep(LogLevel level, const std::string& line)
{
    if (s_keepsLog) {
        const std::lock_guard guard(s_keptLock);
        if (level < LogLevel::Error)
            return s_kept.Add(line);
        s_kept.Show();
    }
    std::fwrite(line.data(), 1, line.size(), stderr); // may fail: the terminal may be closed, the disk full
}

void ShowAndDie(int signal)
{
    s_kept.Show();
    std::signal(signal, SIG_DFL);
    std::raise(signal);
}
} // namespace

void KeepLogForFailures()
{
    if (std::getenv("SHOW_LOG"))
        return;
    s_keepsLog = true;

    // The sanitizers have handlers of their own.
    for (const int each : {SIGABRT, SIGBUS, SIGFPE, SIGILL, SIGSEGV})
        if (const auto before = std::signal(each, ShowAndDie); before != SIG_DFL)
            std::signal(each, before);
}

constinit Event<LogLevel, std::string> Log::written(s_lock);
constinit Event<std::string> Log::unhandled(s_lock);

void Log::Write(LogLevel level, std::string_view text)
{
    const std::string line = OneLine(text);
    ShowOrKeep(level, fmt::format("[{}] {}\n", Names[static_cast<int32_t>(level)], line));
    thread_local bool isTelling = false; // what a listener writes goes no further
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
