#include "bots/ClientProcess.h"

#include <thread>

#include <gtest/gtest.h>
#include <unistd.h>

using bots::ClientProcess;

TEST(ClientProcess, LeavesConnectionsToTheProcessThatClosesThem)
{
    int connection[2];
    ASSERT_EQ(pipe(connection), 0);
    ClientProcess process({"/bin/sleep", "60"});
    close(connection[1]);
    char byte = 0;
    EXPECT_EQ(read(connection[0], &byte, 1), 0) << "the other end hears that it is closed";
    EXPECT_TRUE(process.IsRunning());
    close(connection[0]);
}

TEST(ClientProcess, EndsWithTheThreadThatHasStartedIt)
{
    std::unique_ptr<ClientProcess> process;
    std::thread([&] {
        process = std::make_unique<ClientProcess>(std::vector<std::string>{"/bin/sleep", "60"});
    }).join();
    for (int32_t attempt = 0; attempt < 1000 && process->IsRunning(); ++attempt)
        usleep(10'000);
    EXPECT_FALSE(process->IsRunning());
}
