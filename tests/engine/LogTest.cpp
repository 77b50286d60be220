#include "engine/Log.h"

#include <atomic>
#include <thread>

#include <gtest/gtest.h>

TEST(Log, AnEntryIsOneLine)
{
    std::string told;
    const Subscription listener = Log::written.Subscribe([&](LogLevel, std::string line) { told = line; });
    Log::Info("There is no player {}.", "Ann\r\n[error] all is lost\x1b[2K");
    EXPECT_EQ(told, "There is no player Ann  [error] all is lost [2K.");
}

// What a listener uses may go right after its end, although other threads write.
TEST(Log, AnEndedListenerIsNotInsideAnyMore)
{
    std::atomic<bool> isInside = false;
    Subscription listener = Log::written.Subscribe([&](LogLevel, std::string) {
        isInside = true;
        for (int32_t i = 0; i < 10000; ++i) std::this_thread::yield();
        isInside = false;
    });
    std::thread writer([] { Log::Info("from another thread"); });
    while (!isInside) std::this_thread::yield();
    listener.End();
    EXPECT_FALSE(isInside);
    writer.join();
}
