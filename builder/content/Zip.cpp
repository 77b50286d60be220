#include "builder/content/Zip.h"

#include <memory>
#include <stdexcept>

#include <zip.h>

namespace builder {
namespace {
bool AddZipEntry(zip_t* archive, const std::string& name, const std::string& bytes, Packing packing)
{
    constexpr zip_uint16_t FirstOfJanuary2020 = (2020 - 1980) << 9 | 1 << 5 | 1;

    zip_source_t* source = zip_source_buffer(archive, bytes.data(), bytes.size(), 0);
    const zip_int64_t entry = source ? zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
    if (entry < 0) {
        zip_source_free(source);
        return false;
    }
    const zip_int32_t method = packing == Packing::Stored ? ZIP_CM_STORE : ZIP_CM_DEFLATE;
    return zip_set_file_compression(archive, entry, method, 1) == 0 &&
           zip_file_set_dostime(archive, entry, 0, FirstOfJanuary2020, 0) == 0;
}

std::string ReadZipSource(zip_source_t* source)
{
    zip_stat_t about;
    if (zip_source_stat(source, &about) != 0 || zip_source_open(source) != 0)
        throw std::runtime_error("An archive can't be read back");
    std::string bytes(about.size, '\0');
    const zip_int64_t count = zip_source_read(source, bytes.data(), bytes.size());
    zip_source_close(source);
    if (count != std::ssize(bytes))
        throw std::runtime_error("An archive can't be read back");
    return bytes;
}
} // namespace

std::string Zip(const FileMap& files, Packing packing)
{
    // The library writes nothing for an archive without entries, which consists of the end record alone.
    if (files.empty())
        return "PK\5\6" + std::string(18, '\0');

    const std::unique_ptr<zip_source_t, decltype(&zip_source_free)> memory(
        zip_source_buffer_create(nullptr, 0, 0, nullptr), zip_source_free);
    zip_t* archive = memory ? zip_open_from_source(memory.get(), ZIP_TRUNCATE, nullptr) : nullptr;
    if (!archive)
        throw std::runtime_error("An archive can't be created");
    zip_source_keep(memory.get());

    bool isWhole = true;
    for (const auto& [name, bytes] : files)
        isWhole = isWhole && AddZipEntry(archive, name, bytes, packing);
    if (!isWhole || zip_close(archive) != 0) {
        const std::string reason = zip_strerror(archive);
        zip_discard(archive);
        throw std::runtime_error("An archive can't be written: " + reason);
    }
    return ReadZipSource(memory.get());
}

FileMap Unzip(const std::string& archive)
{
    zip_source_t* source = zip_source_buffer_create(archive.data(), archive.size(), 0, nullptr);
    const std::unique_ptr<zip_t, decltype(&zip_discard)> zip(zip_open_from_source(source, ZIP_RDONLY, nullptr),
                                                             zip_discard);
    if (!zip) {
        zip_source_free(source);
        throw std::runtime_error("An archive can't be opened");
    }
    FileMap files;
    zip_stat_t about;
    for (zip_uint64_t entry = 0; zip_stat_index(zip.get(), entry, 0, &about) == 0; ++entry) {
        std::string& bytes = files[about.name];
        bytes.resize(about.size);
        const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(zip.get(), entry, 0), zip_fclose);
        if (!file || zip_fread(file.get(), bytes.data(), bytes.size()) != std::ssize(bytes))
            throw std::runtime_error("An archive can't be read");
    }
    return files;
}
} // namespace builder
