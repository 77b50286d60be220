#include "bots/TemporaryFolder.h"
#include "engine/base/Files.h"

#include <csignal>

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

using bots::TemporaryFolder;
using engine::Files;

TEST(TemporaryFolder, GoesWithItsObject)
{
    std::string path;
    {
        const TemporaryFolder folder("test-");
        path = folder.Path();
        Files::Write(path + "/a/file", "x");
    }
    EXPECT_FALSE(Files::Exists(path));
}

TEST(TemporaryFolder, GoesAlsoWhenItsProcessIsKilled)
{
    int answer[2];
    ASSERT_EQ(pipe(answer), 0);
    const pid_t process = fork();
    if (process == 0) {
        const TemporaryFolder folder("test-");
        Files::Write(folder.Path() + "/a/file", "x");
        if (write(answer[1], folder.Path().data(), folder.Path().size()) > 0)
            pause();
        _exit(1);
    }
    char path[200] = {};
    ASSERT_GT(read(answer[0], path, sizeof path - 1), 0);
    EXPECT_TRUE(Files::Exists(path));
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
    for (int32_t attempt = 0; attempt < 2000 && Files::Exists(path); ++attempt)
        usleep(10'000);
    EXPECT_FALSE(Files::Exists(path));
    close(answer[0]);
    close(answer[1]);
}
