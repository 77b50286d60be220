#include "engine/base/KeptLog.h"
#include "engine/base/Log.h"

#include <atomic>
#include <csignal>
#include <thread>

#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

TEST(Log, AnEntryIsOneLine)
{
    std::string told;
    const Subscription listener = Log::written.Subscribe([&](LogLevel, std::string line) { told = line; });
    Log::Info("There is no player {}.", "Ann\r\n[error] all is lost\x1b[2K");
    EXPECT_EQ(told, "There is no player Ann  [error] all is lost [2K.");
}

// A closed terminal or a full disk under the log must not end the program.
TEST(Log, ALineThatCanNotBeWrittenIsDropped)
{
    const int before = dup(STDERR_FILENO), full = open("/dev/full", O_WRONLY);
    dup2(full, STDERR_FILENO);
    EXPECT_NO_THROW(Log::Info("nobody sees this"));
    dup2(before, STDERR_FILENO);
    close(before);
    close(full);
}

// A player's terminal shows only what matters, and a report of a failure what led to it.
TEST(Log, KeptLinesAreShownWithAnErrorOrACrash)
{
    struct Case {
        const char* name;
        void (*end)();
        const char* shown;
    };

    const Case cases[] = {
        {"nothing", [] {}, "^$"},
        {"error", [] { Log::Error("lost"); }, "^.info. started\n.warning. odd\n.error. lost\n$"},
        {"crash", [] { std::raise(SIGSEGV); }, "^.info. started\n.warning. odd\n$"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const auto end = [&] {
            unsetenv("SHOW_LOG");
            std::signal(SIGSEGV, SIG_DFL); // instead of the test program's own
            engine::KeepLogForFailures();
            Log::Info("started");
            Log::Warning("odd");
            c.end();
            std::_Exit(0);
        };
        EXPECT_EXIT(end(), [](int) { return true; }, c.shown);
    }
}

// What a listener uses may go right after its end, although other threads write.
TEST(Log, AnEndedListenerIsNotInsideAnyMore)
{
    std::atomic<int32_t> entered = 0, left = 0;
    Subscription listener = Log::written.Subscribe([&](LogLevel, std::string) {
        ++entered;
        for (int32_t i = 0; i < 10000; ++i)
            std::this_thread::yield();
        ++left;
    });
    std::thread writer([] { Log::Info("from another thread"); });
    while (entered == 0)
        std::this_thread::yield();
    listener.End();
    EXPECT_EQ(left, entered);
    writer.join();
}
