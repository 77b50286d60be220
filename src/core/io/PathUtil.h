#pragma once
#include "engine/Fields.h"

#include <string>
#include <string_view>

// Where the program's own files lie. Constants go in here; a name from outside is tested where it enters.
struct PathUtil {
    static std::string GetStorageRoot(); // ends in "/"

    static std::string GetPersistentRoot() { return GetStorageRoot(); }

    static std::string GetStorageFilePath(std::string_view subpath);

    static std::string GetPersistentFilePath(std::string_view subpath) { return GetStorageFilePath(subpath); }

    static bool EnsureDirectory(const std::string& path);
    static void RemoveDirectory(const std::string& path, bool isRecursive);
    static std::string ConvertFilenameToMD5(std::string_view path); // the folder stays, the name becomes its digest
};

namespace Ombrine {
// Paths with "/" between folders, whatever they came with.
struct Path {
    static std::string Combine(std::string_view path1, std::string_view path2);
    static std::string GetDirectoryName(std::string_view path); // "/" and a bare name have none; throws for blanks
    static std::string GetFileName(std::string_view path);
    static std::string GetFileNameWithoutExtension(std::string_view path);
    static std::string GetExtension(std::string_view path); // with its point

    static bool HasExtension(std::string_view path) { return !GetExtension(path).empty(); }

    static std::string ChangeExtension(std::string_view path, std::string_view extension);
    static std::string GetFullPath(std::string_view path);
    static std::string ToPosixPath(std::string_view path);

    static bool IsPathRooted(std::string_view path) { return path.starts_with('/') || path.starts_with('\\'); }
};
} // namespace Ombrine

// One value with a list of fields, kept in a file of its own.
struct FileUtils {
    template <class T>
    static bool Save(const std::string& path, const T& value)
    {
        return Save(path, &value, *engine::TypeOf<T>());
    }

    template <class T>
    static bool Load(const std::string& path, T& value) // a fresh value when it can't be read
    {
        value = T();
        T read;
        if (!Load(path, &read, *engine::TypeOf<T>()))
            return false;
        value = std::move(read);
        return true;
    }

private:
    static bool Save(const std::string& path, const void* value, const engine::TypeInfo& type);
    static bool Load(const std::string& path, void* value, const engine::TypeInfo& type);
};
