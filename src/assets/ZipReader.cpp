#include "assets/ZipReader.h"

#include <memory>

#include <zip.h>

ZipReader ZipReader::OpenFile(const std::string& path)
{
    return ZipReader(zip_open(path.c_str(), ZIP_RDONLY, nullptr));
}

ZipReader ZipReader::OpenBytes(std::string_view bytes)
{
    // The library would take no bytes at all for an empty archive.
    zip_source_t* source = bytes.empty() ? nullptr : zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr);
    zip_t* archive = source ? zip_open_from_source(source, ZIP_RDONLY, nullptr) : nullptr;
    if (!archive)
        zip_source_free(source);
    return ZipReader(archive);
}

ZipReader::~ZipReader()
{
    if (m_archive)
        zip_discard(m_archive);
}

int32_t ZipReader::Count() const
{
    return m_archive ? static_cast<int32_t>(zip_get_num_entries(m_archive, 0)) : 0;
}

std::string ZipReader::PlainName(int32_t entry) const
{
    const char* stored = zip_get_name(m_archive, entry, 0);
    const std::string name = stored ? stored : "";
    return name == "." || name == ".." || name.find_first_of("/\\") != name.npos ? "" : name;
}

std::optional<std::string> ZipReader::Read(int32_t entry)
{
    constexpr uint64_t LargestEntry = 256 << 20;
    constexpr uint64_t LargestArchive = uint64_t{4} << 30;
    const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(zip_fopen_index(m_archive, entry, 0), zip_fclose);
    if (!file)
        return {};

    // The size that the archive declares is not trusted. The checksum is compared when the end is read, but not for an
    // entry whose packed size reads 0.
    std::string bytes;
    char chunk[1 << 16];
    while (const zip_int64_t count = zip_fread(file.get(), chunk, sizeof chunk)) {
        if (count < 0 || bytes.size() + count > LargestEntry || m_unpacked + count > LargestArchive)
            return {};
        bytes.append(chunk, count);
        m_unpacked += count;
    }
    zip_stat_t about;
    if (zip_stat_index(m_archive, entry, 0, &about) != 0 || about.size != bytes.size())
        return {};
    return bytes;
}
