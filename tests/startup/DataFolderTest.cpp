#include "engine/base/Files.h"
#include "startup/DataFolder.h"
#include "tests/engine/TestFolder.h"

#include <csignal>
#include <filesystem>
#include <functional>
#include <optional>

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
// Runs `work` in another process, which then waits until it is killed. Returns once the work is done.
pid_t StartProcess(const std::function<void()>& work)
{
    int done[2];
    EXPECT_EQ(pipe(done), 0);
    const pid_t process = fork();
    if (process == 0) {
        work();
        if (write(done[1], "x", 1) == 1)
            pause();
        _exit(1);
    }
    char told = 0;
    EXPECT_EQ(read(done[0], &told, 1), 1);
    close(done[0]);
    close(done[1]);
    return process;
}

void Kill(pid_t process)
{
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
}
} // namespace

TEST(DataFolder, IsKeptByOneProcessUntilThatEnds)
{
    const TestFolder folder;
    const std::string data = folder.path + "/data";
    const pid_t game = StartProcess([&] { new DataFolder(data); });
    EXPECT_THROW(DataFolder second(data), DataFolder::Unusable);
    EXPECT_NO_THROW(DataFolder other(data + "/duel")) << "a folder inside it is another one";
    Kill(game);
    EXPECT_NO_THROW(DataFolder next(data));
}

TEST(DataFolder, IsNotKeptByProgramsThatItsProcessHasStarted)
{
    const TestFolder folder;
    std::optional<DataFolder> data(std::in_place, folder.path);
    const pid_t program = fork();
    if (program == 0) {
        execlp("sleep", "sleep", "60", nullptr);
        _exit(1);
    }
    data.reset();

    // The lock is shared until the other program has started.
    bool isFree = false;
    for (int32_t attempt = 0; attempt < 1000 && !isFree; ++attempt) {
        usleep(10'000);
        try {
            DataFolder next(folder.path);
            isFree = true;
        } catch (const DataFolder::Unusable&) {
        }
    }
    EXPECT_TRUE(isFree);
    Kill(program);
}

TEST(DataFolder, IsClosedToOtherUsersOfTheMachine)
{
    const TestFolder folder;
    const mode_t usual = umask(022);
    const DataFolder data(folder.path + "/data/duel");
    EXPECT_EQ(umask(usual), 022) << "files elsewhere are as open as before";
    for (const char* created : {"/data", "/data/duel"})
        EXPECT_EQ(std::filesystem::status(folder.path + created).permissions(), std::filesystem::perms::owner_all)
            << created;
}

TEST(DataFolder, ThatCannotBeWrittenIsNamed)
{
    const TestFolder folder;
    const std::string file = folder.path + "/file";
    engine::Files::Write(file, "");
    try {
        DataFolder data(file + "/data");
        FAIL();
    } catch (const DataFolder::Unusable& reason) {
        EXPECT_NE(std::string(reason.what()).find(file + "/data"), std::string::npos) << reason.what();
    }
}
