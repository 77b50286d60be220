#include "core/io/PathUtil.h"

#include "core/io/BinaryUtil.h"
#include "core/io/SecureRandom.h"
#include "engine/base/Files.h"
#include "engine/system/Application.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <stdexcept>
#include <thread>

#include <nlohmann/json.hpp>
#include <unistd.h>

std::string PathUtil::GetStorageRoot()
{
    static std::string made;
    const std::string root = Application::DataFolder() + "/";
    if (made != root)
        EnsureDirectory(made = root);
    return root;
}

std::string PathUtil::GetStorageFilePath(std::string_view subpath)
{
    return subpath.starts_with('/') ? std::string(subpath) : GetStorageRoot().append(subpath);
}

bool PathUtil::EnsureDirectory(const std::string& path)
{
    std::error_code error;
    std::filesystem::create_directories(path, error);
    if (error == std::errc::permission_denied) { // a scanner or an unmount may hold it for a moment
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        std::filesystem::create_directories(path, error);
    }
    return std::filesystem::is_directory(path, error);
}

std::string PathUtil::ConvertFilenameToMD5(std::string_view path)
{
    const size_t name = path.rfind('/') + 1;
    return std::string(path.substr(0, name)) + Ombrine::BinaryUtil::GetMd5(path.substr(name));
}

bool FileUtils::Save(const std::string& path, const void* value, const engine::TypeInfo& type)
{
    return Files::Write(path, engine::WriteJson(value, type).dump()) == FileError::None;
}

bool FileUtils::Load(const std::string& path, void* value, const engine::TypeInfo& type)
{
    std::string text;
    if (Files::Read(path, text) != FileError::None)
        return false;
    try {
        return engine::ReadJson(value, type, engine::ParseJson(text));
    } catch (const std::exception&) { // no JSON
        return false;
    }
}

namespace Ombrine {
// The name starts behind the last separator.
static size_t NameOf(std::string_view path)
{
    return path.find_last_of("/\\") + 1;
}

static size_t ExtensionOf(std::string_view path)
{
    const size_t point = path.rfind('.');
    return point != path.npos && point >= NameOf(path) ? point : path.size();
}

std::string Path::ToPosixPath(std::string_view path)
{
    std::string posix(path);
    std::replace(posix.begin(), posix.end(), '\\', '/');
    return posix;
}

std::string Path::Combine(std::string_view path1, std::string_view path2)
{
    if (path1.empty() || IsPathRooted(path2))
        return ToPosixPath(path2);
    if (path2.empty())
        return ToPosixPath(path1);
    const bool isOpen = path1.ends_with('/') || path1.ends_with('\\');
    return ToPosixPath(std::string(path1) + (isOpen ? "" : "/") + std::string(path2));
}

std::string Path::GetDirectoryName(std::string_view path)
{
    if (!path.empty() && path.find_first_not_of(" \t\r\n") == path.npos)
        throw std::invalid_argument("path");
    const size_t name = NameOf(path);
    if (name == 0 || path.size() == 1)
        return {};
    return ToPosixPath(path.substr(0, std::max<size_t>(name - 1, 1)));
}

std::string Path::GetFileName(std::string_view path)
{
    return std::string(path.substr(NameOf(path)));
}

std::string Path::GetFileNameWithoutExtension(std::string_view path)
{
    return std::string(GetStem(path));
}

std::string_view Path::GetStem(std::string_view path)
{
    return path.substr(NameOf(path), ExtensionOf(path) - NameOf(path));
}

// --- Nothing calls these yet ---

std::string Path::GetExtension(std::string_view path)
{
    const std::string_view extension = path.substr(ExtensionOf(path));
    return extension.size() > 1 ? std::string(extension) : "";
}

std::string Path::ChangeExtension(std::string_view path, std::string_view extension)
{
    if (path.empty())
        return {};
    std::string changed = ToPosixPath(path.substr(0, ExtensionOf(path)));
    if (!extension.empty() && !extension.starts_with('.'))
        changed += '.';
    return changed.append(extension);
}

std::string Path::GetFullPath(std::string_view path)
{
    return std::filesystem::absolute(ToPosixPath(path)).lexically_normal().string();
}

std::string Path::GetTempPath()
{
    return ToPosixPath((std::filesystem::path(Files::SystemTemporaryFolder()) / "").string());
}

std::string Path::GetTempFileName()
{
    std::string path = GetTempPath() + "tmpXXXXXX";
    const int file = mkstemp(path.data());
    if (file < 0)
        throw std::system_error(errno, std::generic_category(), "no temporary file");
    close(file);
    return path;
}

std::string Path::GetRandomFileName()
{
    return SecureRandom::Text(11, "abcdefghijklmnopqrstuvwxyz012345").insert(8, ".");
}
} // namespace Ombrine

// --- Nothing calls these yet ---

void PathUtil::RemoveDirectory(const std::string& path, bool isRecursive)
{
    std::error_code ignored;
    if (!std::filesystem::is_directory(path, ignored))
        return;
    if (isRecursive)
        std::filesystem::remove_all(path, ignored);
    else
        std::filesystem::remove(path, ignored);
}
