#include "startup/DataFolder.h"

#include <cerrno>
#include <filesystem>

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

DataFolder::DataFolder(const std::string& path)
{
    // Whoever can read the player's id can sign in as that player.
    const mode_t usual = umask(S_IRWXG | S_IRWXO);
    std::error_code error;
    std::filesystem::create_directories(path, error);
    umask(usual);
    if (error || access(path.c_str(), W_OK | X_OK) != 0)
        throw Unusable(fmt::format("The folder {} can't be written. Choose another one with --data FOLDER.",
                                   std::filesystem::absolute(path).string()));

    // The lock ends with this process, however that ends. Programs that this process starts don't inherit it.
    m_lock = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const bool isTaken = m_lock >= 0 && flock(m_lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    if (!isTaken)
        return;
    close(m_lock);
    throw Unusable("The game is already open. To open it twice, give the second one a folder of its own with "
                   "--data FOLDER.");
}

DataFolder::~DataFolder()
{
    if (m_lock >= 0)
        close(m_lock);
}
