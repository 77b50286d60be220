#pragma once
#include "engine/base/Event.h"

#include <string>

#include <fmt/format.h>

namespace engine {
enum class LogLevel { Info, Warning, Error, Exception };

// The program's log, which goes to the standard error stream. Any thread may write to it.
struct Log {
    template <class... Args>
    static void Info(fmt::format_string<Args...> format, Args&&... args)
    {
        Write(LogLevel::Info, fmt::format(format, std::forward<Args>(args)...));
    }

    template <class... Args>
    static void Warning(fmt::format_string<Args...> format, Args&&... args)
    {
        Write(LogLevel::Warning, fmt::format(format, std::forward<Args>(args)...));
    }

    template <class... Args>
    static void Error(fmt::format_string<Args...> format, Args&&... args)
    {
        Write(LogLevel::Error, fmt::format(format, std::forward<Args>(args)...));
    }

    // Writes exactly one line: line breaks and other control characters in `text` become spaces.
    static void Write(LogLevel level, std::string_view text);

    // Is raised for every line, on the thread that wrote it, except for lines that its own listeners write.
    // Listen with Subscribe, not with Add: an owner could be destroyed while another thread is writing.
    static Event<LogLevel, std::string> written;

    // Is raised with the description of an error that is about to end the program, on the thread where it happened.
    // Listen with Subscribe here too.
    static Event<std::string> unhandled;
};
} // namespace engine
