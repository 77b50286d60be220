#pragma once
#include <string>

#include <sys/types.h>

namespace bots {
// A new folder among the system's temporary files, which only this user can read. It is deleted with this object. When
// the process is killed, or crashes, the folder is deleted right after it.
class TemporaryFolder {
public:
    // Throws std::runtime_error when there can be no such folder.
    explicit TemporaryFolder(const std::string& namePrefix);

    TemporaryFolder(const TemporaryFolder&) = delete;
    ~TemporaryFolder();

    const std::string& Path() const { return m_path; }

private:
    void StartCleaner();

    std::string m_path;

    // A process that waits for the end of this one, and then deletes the folder.
    pid_t m_cleaner = 0;

    // The pipe on which it waits. The system closes this end with the process.
    int m_lifeline = -1;
};
} // namespace bots
