#pragma once
#include "engine/base/Log.h"

#include <vector>

// Collects the warnings and errors that any thread logs while this object lives.
struct LoggedProblems {
    LoggedProblems() = default;
    LoggedProblems(const LoggedProblems&) = delete;

    // Returns the lines since the last call. No other thread may log meanwhile.
    std::vector<std::string> Take() { return std::exchange(m_lines, {}); }

private:
    std::vector<std::string> m_lines;
    Subscription m_listening = Log::written.Subscribe([this](LogLevel level, const std::string& text) {
        if (level >= LogLevel::Warning)
            m_lines.push_back(text);
    });
};
