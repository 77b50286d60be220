#pragma once
#include "engine/base/Fwd.h"

#include <exception>
#include <functional>
#include <string_view>

// The places at which development tools hook in. In the client each of these operations does nothing, on purpose.

// Shows a developer an error after which the game can't go on.
struct Diagnostics {
    static void ShowFatalError(std::string_view /*title*/, std::string_view /*message*/,
                               std::string_view /*okText*/ = {}, const std::function<void()>& /*ok*/ = {},
                               std::string_view /*cancelText*/ = {}, const std::function<void()>& /*cancel*/ = {},
                               const Object* /*context*/ = nullptr)
    {}

    static void InternalPrintLog(std::string_view /*text*/) {}
};

// Marks stretches of work for a profiler.
struct SimpleProfiler {
    static void BeginSample(std::string_view /*name*/) {}

    static void EndSample() {}

    static void Sample(std::string_view /*name*/) {}

    static void Log(std::string_view /*text*/) {}

    static void LogFormat(std::string_view /*format*/, const auto&... /*arguments*/) {}

    static void PrintLog() {}
};

// Keeps known, harmless warnings out of the log between BeginCapture and EndCapture.
struct NeedlessWarningSilentHandler {
    static NeedlessWarningSilentHandler& Instance()
    {
        static NeedlessWarningSilentHandler handler;
        return handler;
    }

    void BeginCapture() {}

    void EndCapture() {}

    void LogException(const std::exception& /*failure*/) {}

    void LogFormat(LogLevel /*level*/, std::string_view /*format*/, const auto&... /*arguments*/) {}
};

// Shows an authoring tool's progress for as long as it exists.
struct EditorProgressBar {
    EditorProgressBar(std::string_view /*title*/, std::string_view /*message*/) {}

    void Report(std::string_view /*message*/, float /*progress*/) {}

    void Finish(std::string_view /*message*/) {}
};

namespace Ombrine::Diagnostics {
// Collects the tables that failed to load, to report them together.
struct TableLoadErrorWatcher {
    static void Reset() {}

    static void AddFailedTable(std::string_view /*name*/, bool /*isMissing*/) {}

    static void AddFailedFieldInfo(std::string_view /*name*/, std::string_view /*missingField*/) {}

    static void CheckError() {}
};
} // namespace Ombrine::Diagnostics
