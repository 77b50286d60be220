#include "engine/assets/AssetFiles.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

#include <filesystem>

#include <zip.h>

namespace engine {
using internal::LastPart;
using internal::LowerCase;

// An archive beyond these limits is refused, because unpacking it could exhaust the memory.
constexpr zip_int64_t MaxFileCount = 100000;
constexpr uint64_t MaxFileSize = 256u << 20;  // bytes, unpacked
constexpr uint64_t MaxArchiveSize = 1u << 30; // bytes, as a file and again with all entries unpacked

std::string_view AssetFile::Name() const
{
    return LastPart(path);
}

void Shelf::Add(AssetFile file)
{
    m_indexByPath.emplace(LowerCase(file.path), files.size());
    m_indexByName.emplace(LowerCase(file.Name()), files.size());
    files.push_back(std::make_shared<AssetFile>(std::move(file)));
}

std::vector<AssetFilePtr> Shelf::Lookup(const Index& index, std::string_view key) const
{
    std::vector<size_t> positions;
    const auto [begin, end] = index.equal_range(LowerCase(key));
    for (auto entry = begin; entry != end; ++entry)
        positions.push_back(entry->second);
    std::sort(positions.begin(), positions.end());
    std::vector<AssetFilePtr> found;
    for (size_t position : positions)
        found.push_back(files[position]);
    return found;
}

std::vector<AssetFilePtr> Shelf::ByPath(std::string_view path) const
{
    return Lookup(m_indexByPath, path);
}

std::vector<AssetFilePtr> Shelf::ByName(std::string_view name) const
{
    std::vector<AssetFilePtr> found = Lookup(m_indexByName, LastPart(name));
    const std::string path = LowerCase(name);
    std::stable_partition(found.begin(), found.end(),
                          [&](const AssetFilePtr& file) { return LowerCase(file->path) == path; });
    return found;
}

// Splits the name of a file, such as "Prefabs/Common/Close.json", into its path and its extension.
static AssetFile SplitName(std::string_view name)
{
    const size_t dot = name.rfind('.');
    const bool hasEnding = dot != name.npos && name.find('/', dot) == name.npos;
    return {.path = std::string(name.substr(0, hasEnding ? dot : name.npos)),
            .ending = std::string(hasEnding ? name.substr(dot) : "")};
}

namespace {
// Tells whether an entry's name is a plain relative path, which can't lead out of the archive. The name of a folder
// ends with a slash.
bool IsSafeName(std::string_view name)
{
    if (name.empty() || name.find('\\') != name.npos)
        return false;
    for (size_t begin = 0, end; begin <= name.size(); begin = end + 1) {
        end = std::min(name.find('/', begin), name.size());
        const std::string_view part = name.substr(begin, end - begin);
        if (part == ".." || part == "." || (part.empty() && end != name.size()))
            return false;
    }
    return true;
}

// A zip archive in memory. Its entries are unpacked only when somebody reads them.
class Archive : public Shelf {
public:
    explicit Archive(std::string bytes) : m_bytes(std::move(bytes))
    {
        zip_source_t* source = zip_source_buffer_create(m_bytes.data(), m_bytes.size(), 0, nullptr);
        m_zip = source ? zip_open_from_source(source, ZIP_RDONLY, nullptr) : nullptr;

        // An open archive owns its source; otherwise the source is still ours.
        if (source && !m_zip)
            zip_source_free(source);
    }

    ~Archive() override
    {
        if (m_zip)
            zip_discard(m_zip);
    }

    // Adds the archive's files to the shelf. Returns what is wrong with the archive, or an empty text when it is sound.
    std::string AddFiles()
    {
        if (!m_zip)
            return "it is no archive";
        const zip_int64_t count = zip_get_num_entries(m_zip, 0);
        if (count > MaxFileCount)
            return fmt::format("it has {} files", count);
        uint64_t unpackedSize = 0;
        for (zip_int64_t i = 0; i < count; ++i) {
            zip_stat_t info;
            constexpr uint64_t needed =
                ZIP_STAT_NAME | ZIP_STAT_SIZE | ZIP_STAT_COMP_METHOD | ZIP_STAT_ENCRYPTION_METHOD;
            if (zip_stat_index(m_zip, i, 0, &info) != 0 || (info.valid & needed) != needed)
                return "an entry is damaged";
            if (!IsSafeName(info.name))
                return "a name leaves the archive";
            if (info.encryption_method != ZIP_EM_NONE)
                return "an entry is encrypted";
            if (info.comp_method != ZIP_CM_STORE && info.comp_method != ZIP_CM_DEFLATE)
                return "an entry is packed in a strange way";
            unpackedSize += info.size;
            if (info.size > MaxFileSize || unpackedSize > MaxArchiveSize)
                return "it is too large when unpacked";

            const bool isFolder = std::string_view(info.name).ends_with('/');
            if (isFolder)
                continue;
            AssetFile file = SplitName(info.name);
            file.archiveIndex = static_cast<uint64_t>(i);
            file.size = info.size;
            Add(std::move(file));
        }
        return {};
    }

    std::optional<std::string> Read(const AssetFile& file) override
    {
        std::string bytes(file.size, '\0');
        zip_file_t* entry = zip_fopen_index(m_zip, file.archiveIndex, 0);

        // The attempt to read one byte more has to meet the end. Only there does the library compare the checksum, and
        // only so does an entry show that is longer than the archive claims.
        char extraByte = 0;
        const bool isIntact = entry &&
                              zip_fread(entry, bytes.data(), bytes.size()) == static_cast<zip_int64_t>(bytes.size()) &&
                              zip_fread(entry, &extraByte, 1) == 0;
        if (entry)
            zip_fclose(entry);
        if (isIntact)
            return bytes;
        Log::Error("{}{} is damaged in its bundle", file.path, file.ending);
        return {};
    }

private:
    // The packed archive, from which `m_zip` reads as long as it is open.
    std::string m_bytes;

    // Null when the bytes are no archive.
    zip_t* m_zip = nullptr;
};

// A folder on disk. Files that appear in it later are not found.
class Folder : public Shelf {
public:
    explicit Folder(std::string folder) : m_folder(std::move(folder))
    {
        std::vector<std::string> names;
        std::error_code error;
        for (std::filesystem::recursive_directory_iterator entry(m_folder, error), end; !error && entry != end;
             entry.increment(error))
            if (entry->is_regular_file(error))
                names.push_back(entry->path().lexically_relative(m_folder).string());

        // The disk lists files in any order. Sorted, the same one of several is found on every machine.
        std::sort(names.begin(), names.end());
        for (const std::string& name : names)
            Add(SplitName(name));
    }

    std::optional<std::string> Read(const AssetFile& file) override
    {
        std::string bytes;
        if (Files::Read(m_folder + "/" + file.path + file.ending, bytes, MaxFileSize) == FileError::None)
            return bytes;
        Log::Error("{}{} can't be read", file.path, file.ending);
        return {};
    }

private:
    std::string m_folder;
};
} // namespace

std::shared_ptr<Shelf> OpenArchive(const std::string& file)
{
    std::string bytes;
    if (Files::Read(file, bytes, MaxArchiveSize) != FileError::None)
        return nullptr;
    auto archive = std::make_shared<Archive>(std::move(bytes));
    const std::string fault = archive->AddFiles();
    if (fault.empty())
        return archive;
    Log::Error("The bundle {} can't be used: {}", LastPart(file), fault);
    return nullptr;
}

std::shared_ptr<Shelf> OpenFolder(const std::string& folder)
{
    return std::make_shared<Folder>(folder);
}
} // namespace engine
