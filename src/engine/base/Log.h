#pragma once
#include "engine/base/Event.h"

#include <string>

#include <fmt/format.h>

namespace engine {
enum class LogLevel { Info, Warning, Error, Exception };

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

    static void Write(LogLevel level, std::string_view text); // as one line, whatever is in it
    // `Subscribe` to these two: an owner may go while another thread writes.
    static Event<LogLevel, std::string> written; // on the thread that wrote
    static Event<std::string> unhandled;         // what ends the program, on its thread
};
} // namespace engine
