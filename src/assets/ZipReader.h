#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct zip;

// Reads a zip archive that came from outside. An archive that can't be opened has no entries.
class ZipReader {
public:
    static ZipReader OpenFile(const std::string& path);

    // The bytes must outlive the reader.
    static ZipReader OpenBytes(std::string_view bytes);

    ZipReader(const ZipReader&) = delete;
    ~ZipReader();

    bool IsOpen() const { return m_archive; }

    int32_t Count() const;

    // Returns an empty text unless the entry bears a plain file name, which can't lead out of a folder.
    std::string PlainName(int32_t entry) const;

    // Returns nothing when the entry is damaged, or when too much has been unpacked from the archive.
    std::optional<std::string> Read(int32_t entry);

private:
    explicit ZipReader(zip* archive) : m_archive(archive) {}

    zip* m_archive;
    uint64_t m_unpacked = 0; // bytes
};
