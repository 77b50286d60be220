#include "assets/ParallelFileWriter.h"

#include <utility>

void ParallelFileWriter::Write(std::string path, std::string bytes)
{
    constexpr size_t MostFiles = 16;
    constexpr size_t MostBytes = 32 << 20;
    while (m_pending.size() >= MostFiles || m_pendingBytes > MostBytes)
        AwaitOldest();

    const size_t size = bytes.size();
    auto write = [path = std::move(path), bytes = std::move(bytes)] { return engine::Files::Write(path, bytes); };
    m_pending.push_back({std::async(std::launch::async, std::move(write)), size});
    m_pendingBytes += size;
}

std::vector<engine::FileError> ParallelFileWriter::Finish()
{
    while (!m_pending.empty())
        AwaitOldest();
    return std::exchange(m_results, {});
}

void ParallelFileWriter::AwaitOldest()
{
    m_results.push_back(m_pending.front().result.get());
    m_pendingBytes -= m_pending.front().size;
    m_pending.pop_front();
}
