#pragma once
#include "engine/base/Files.h"

#include <deque>
#include <future>
#include <string>
#include <vector>

// Stores many files, each as safely as Files::Write does. Nearly all the time of that is the wait for the disk, so
// several files wait side by side, and the disk serves them with one flush. The destructor waits for all of them.
class ParallelFileWriter {
public:
    // Returns at once, unless too many files or bytes are under way already.
    void Write(std::string path, std::string bytes);

    // Waits until all files are stored. Returns the result of each, in the order of the calls to Write.
    std::vector<engine::FileError> Finish();

private:
    struct Pending {
        std::future<engine::FileError> result;
        size_t size = 0;
    };

    void AwaitOldest();

    std::deque<Pending> m_pending;
    size_t m_pendingBytes = 0;
    std::vector<engine::FileError> m_results;
};
