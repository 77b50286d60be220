#include "engine/display/Window.h"
#include "engine/system/Application.h"

#include <csignal>
#include <cstdlib>

#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/common_interface_defs.h>
#endif

namespace {
// Whatever a test leaves behind, the next one begins with a fresh program.
struct FreshStart : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { Application::Reset(); }
};

// Keeps what goes to the standard error stream, such as the log, in a file, and shows it only when a test has failed or
// ends the program.
struct LogOfFailures : testing::EmptyTestEventListener {
    LogOfFailures()
    {
        if (std::FILE* file = std::tmpfile())
            s_file = fileno(file);
        if (s_file < 0)
            return;
        fcntl(s_file, F_SETFL, O_APPEND);
        s_terminal = dup(STDERR_FILENO);
        dup2(s_file, STDERR_FILENO);
#ifdef __SANITIZE_ADDRESS__
        // The sanitizers report the other signals themselves.
        __sanitizer_set_death_callback(Show);
        std::signal(SIGABRT, ShowAndDie);
#else
        for (const int each : {SIGABRT, SIGBUS, SIGFPE, SIGILL, SIGSEGV})
            std::signal(each, ShowAndDie);
#endif
    }

    void OnTestStart(const testing::TestInfo&) override { ftruncate(s_file, 0); }

    void OnTestEnd(const testing::TestInfo& test) override
    {
        if (test.result()->Failed())
            Show();
    }

    void OnTestProgramEnd(const testing::UnitTest&) override { dup2(s_terminal, STDERR_FILENO); }

private:
    // Calls only what a signal handler may call.
    static void Show()
    {
        // A process that a test has started, to see it die or to play with it, leaves the log to that test.
        if (getpid() != s_program)
            return;
        char lines[4096];
        off_t shown = 0;
        for (ssize_t size; (size = pread(s_file, lines, sizeof lines, shown)) > 0; shown += size)
            if (write(s_terminal, lines, size) < 0)
                return;
    }

    static void ShowAndDie(int signal)
    {
        Show();
        std::signal(signal, SIG_DFL);
        std::raise(signal);
    }

    static inline const pid_t s_program = getpid();
    static inline int s_file = -1;
    static inline int s_terminal = -1;
};
} // namespace

#ifdef __SANITIZE_ADDRESS__
// The graphics driver keeps a few blocks in statics of its own. If it were unloaded, they would count as leaked.
extern "C" int dlclose(void*)
{
    return 0;
}
#endif

int main(int count, char** arguments)
{
    testing::InitGoogleTest(&count, arguments);
    testing::TestEventListeners& listeners = testing::UnitTest::GetInstance()->listeners();
    listeners.Append(new FreshStart);
    if (!std::getenv("SHOW_LOG"))
        listeners.Append(new LogOfFailures);
    const int result = RUN_ALL_TESTS();
    Application::Reset(); // what is still there after it has leaked

    // Newer graphics drivers leak what they hold for a display that is still open.
    engine::internal::CloseOffscreenPainter();
    return result;
}
