#include "engine/assets/AssetFiles.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

#include <filesystem>

#include <zip.h>

namespace engine {
using internal::LastPart;
using internal::LowerCase;

// More is no bundle but an attack on the memory.
constexpr zip_int64_t MostFiles = 100000;
constexpr uint64_t LargestFile = 256u << 20, LargestArchive = 1u << 30;

std::string_view AssetFile::Name() const
{
    return LastPart(path);
}

void Shelf::Add(AssetFile file)
{
    m_paths.emplace(LowerCase(file.path), files.size());
    m_names.emplace(LowerCase(file.Name()), files.size());
    files.push_back(std::make_shared<AssetFile>(std::move(file)));
}

std::vector<AssetFilePtr> Shelf::Found(const Index& index, std::string_view key) const
{
    std::vector<size_t> places;
    const auto [from, to] = index.equal_range(LowerCase(key));
    for (auto each = from; each != to; ++each)
        places.push_back(each->second);
    std::sort(places.begin(), places.end());
    std::vector<AssetFilePtr> found;
    for (size_t place : places)
        found.push_back(files[place]);
    return found;
}

std::vector<AssetFilePtr> Shelf::ByPath(std::string_view path) const
{
    return Found(m_paths, path);
}

std::vector<AssetFilePtr> Shelf::ByName(std::string_view name) const
{
    std::vector<AssetFilePtr> found = Found(m_names, LastPart(name));
    const std::string path = LowerCase(name);
    std::stable_partition(found.begin(), found.end(),
                          [&](const AssetFilePtr& file) { return LowerCase(file->path) == path; });
    return found;
}

static AssetFile FileNamed(std::string_view name)
{
    const size_t dot = name.rfind('.');
    const bool hasEnding = dot != name.npos && name.find('/', dot) == name.npos;
    return {.path = std::string(name.substr(0, hasEnding ? dot : name.npos)),
            .ending = std::string(hasEnding ? name.substr(dot) : "")};
}

namespace {
bool StaysBelow(std::string_view name)
{
    if (name.empty() || name.find('\\') != name.npos)
        return false;
    for (size_t from = 0, to; from <= name.size(); from = to + 1) {
        to = std::min(name.find('/', from), name.size());
        const std::string_view part = name.substr(from, to - from);
        if (part == ".." || part == "." || (part.empty() && to != name.size()))
            return false;
    }
    return true;
}

class Archive : public Shelf {
public:
    explicit Archive(std::string bytes) : m_bytes(std::move(bytes))
    {
        zip_source_t* source = zip_source_buffer_create(m_bytes.data(), m_bytes.size(), 0, nullptr);
        m_zip = source ? zip_open_from_source(source, ZIP_RDONLY, nullptr) : nullptr;
        if (source && !m_zip)
            zip_source_free(source);
    }

    ~Archive() override
    {
        if (m_zip)
            zip_discard(m_zip);
    }

    // What is wrong with it; empty when it can be used.
    std::string Check()
    {
        if (!m_zip)
            return "it is no archive";
        const zip_int64_t count = zip_get_num_entries(m_zip, 0);
        if (count > MostFiles)
            return fmt::format("it has {} files", count);
        uint64_t total = 0;
        for (zip_int64_t i = 0; i < count; ++i) {
            zip_stat_t about;
            constexpr uint64_t needed =
                ZIP_STAT_NAME | ZIP_STAT_SIZE | ZIP_STAT_COMP_METHOD | ZIP_STAT_ENCRYPTION_METHOD;
            if (zip_stat_index(m_zip, i, 0, &about) != 0 || (about.valid & needed) != needed)
                return "an entry is damaged";
            if (!StaysBelow(about.name))
                return "a name leaves the archive";
            if (about.encryption_method != ZIP_EM_NONE)
                return "an entry is encrypted";
            if (about.comp_method != ZIP_CM_STORE && about.comp_method != ZIP_CM_DEFLATE)
                return "an entry is packed in a strange way";
            if (about.size > LargestFile || (total += about.size) > LargestArchive)
                return "it is too large when unpacked";
            if (std::string_view(about.name).ends_with('/'))
                continue;
            AssetFile file = FileNamed(about.name);
            file.place = static_cast<uint64_t>(i);
            file.size = about.size;
            Add(std::move(file));
        }
        return {};
    }

    std::optional<std::string> Read(const AssetFile& file) override
    {
        std::string bytes(file.size, '\0');
        char more = 0;
        zip_file_t* entry = zip_fopen_index(m_zip, file.place, 0);
        // The end is read, too: there the checksum is compared, and a size that lied shows.
        const bool isWhole = entry &&
                             zip_fread(entry, bytes.data(), bytes.size()) == static_cast<zip_int64_t>(bytes.size()) &&
                             zip_fread(entry, &more, 1) == 0;
        if (entry)
            zip_fclose(entry);
        if (isWhole)
            return bytes;
        Log::Error("{}{} is damaged in its bundle", file.path, file.ending);
        return {};
    }

private:
    std::string m_bytes;
    zip_t* m_zip = nullptr;
};

class Folder : public Shelf {
public:
    explicit Folder(std::string folder) : m_folder(std::move(folder))
    {
        std::vector<std::string> names;
        std::error_code error;
        for (std::filesystem::recursive_directory_iterator each(m_folder, error), end; !error && each != end;
             each.increment(error))
            if (each->is_regular_file(error))
                names.push_back(each->path().lexically_relative(m_folder).string());
        std::sort(names.begin(), names.end());
        for (const std::string& name : names)
            Add(FileNamed(name));
    }

    std::optional<std::string> Read(const AssetFile& file) override
    {
        std::string bytes;
        if (Files::Read(m_folder + "/" + file.path + file.ending, bytes, LargestFile) == FileError::None)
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
    if (Files::Read(file, bytes, LargestArchive) != FileError::None)
        return nullptr;
    auto archive = std::make_shared<Archive>(std::move(bytes));
    const std::string fault = archive->Check();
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
