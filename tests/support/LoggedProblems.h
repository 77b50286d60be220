#pragma once
#include "engine/base/Log.h"

#include <mutex>
#include <vector>

// Collects the warnings and errors that any thread logs while this object lives.
struct LoggedProblems {
    LoggedProblems() = default;
    LoggedProblems(const LoggedProblems&) = delete;

    // Returns the lines since the last call.
    std::vector<std::string> Take()
    {
        const std::lock_guard lock(m_mutex);
        return std::exchange(m_lines, {});
    }

private:
    std::mutex m_mutex;
    std::vector<std::string> m_lines;
    Subscription m_listening = Log::written.Subscribe([this](LogLevel level, const std::string& text) {
        const std::lock_guard lock(m_mutex);
        if (level >= LogLevel::Warning)
            m_lines.push_back(text);
    });
};
