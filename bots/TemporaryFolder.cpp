#include "bots/TemporaryFolder.h"

#include "engine/base/Files.h"

#include <csignal>
#include <filesystem>
#include <stdexcept>

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace bots {
namespace fs = std::filesystem;

// A process that is just being killed may still write into the folder, so a second attempt follows.
static constexpr char CleanerScript[] = R"(read -r _; rm -rf -- "$0" || { sleep 1; rm -rf -- "$0"; })";

TemporaryFolder::TemporaryFolder(const std::string& namePrefix)
    : m_path(Files::SystemTemporaryFolder() + "/" + namePrefix + "XXXXXX")
{
    if (!mkdtemp(m_path.data()))
        throw std::runtime_error("no temporary folder can be made");
    StartCleaner();
}

TemporaryFolder::~TemporaryFolder()
{
    std::error_code ignored;
    fs::remove_all(m_path, ignored);
    if (m_cleaner > 0) {
        kill(m_cleaner, SIGKILL);
        waitpid(m_cleaner, nullptr, 0);
    }
    close(m_lifeline);
}

// It gets a session of its own, because what ends the game from a terminal would end the cleaner too.
void TemporaryFolder::StartCleaner()
{
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0)
        return;
    m_lifeline = ends[1];

    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSID);

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, ends[0], STDIN_FILENO);
    for (const int output : {STDOUT_FILENO, STDERR_FILENO})
        posix_spawn_file_actions_addopen(&files, output, "/dev/null", O_WRONLY, 0);
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);

    std::string words[] = {"sh", "-c", CleanerScript, m_path};
    char* const arguments[] = {words[0].data(), words[1].data(), words[2].data(), words[3].data(), nullptr};
    if (posix_spawn(&m_cleaner, "/bin/sh", &files, &attributes, arguments, environ) != 0)
        m_cleaner = 0;
    posix_spawn_file_actions_destroy(&files);
    posix_spawnattr_destroy(&attributes);
    close(ends[0]);
}
} // namespace bots
