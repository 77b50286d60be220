#pragma once
#include "engine/base/Fields.h"

#include <string>
#include <string_view>

// Locates the program's own files. These functions don't check for path traversal, so validate a name from outside
// before passing it in.
struct PathUtil {
    // Returns the data folder with a trailing "/", and creates the folder on first use.
    static std::string GetStorageRoot();

    // Returns the path of `subpath` in the data folder. An absolute path is returned unchanged.
    static std::string GetStorageFilePath(std::string_view subpath);

    // Creates the folder and its parents, and tells whether the folder exists afterwards. When access is denied, blocks
    // for 50 ms and tries once more.
    static bool EnsureDirectory(const std::string& path);

    // Replaces the file name, extension included, with its hexadecimal MD5 digest. The folder stays the same.
    static std::string ConvertFilenameToMD5(std::string_view path);

    // Nothing calls these yet.

    // Without `isRecursive`, removes only an empty folder. Errors are ignored, and so is a path that is not a folder.
    static void RemoveDirectory(const std::string& path, bool isRecursive);

    static std::string GetPersistentRoot() { return GetStorageRoot(); }

    static std::string GetPersistentFilePath(std::string_view subpath) { return GetStorageFilePath(subpath); }
};

namespace Ombrine {
// Splits and joins paths. Both slashes and backslashes are accepted as separators, and results use "/".
struct Path {
    // Joins two paths with a separator. When `path2` is absolute, `path1` is ignored.
    static std::string Combine(std::string_view path1, std::string_view path2);

    // Returns an empty string for "/" and for a bare file name. Throws std::invalid_argument for a path that consists
    // of white space.
    static std::string GetDirectoryName(std::string_view path);

    static std::string GetFileName(std::string_view path);
    static std::string GetFileNameWithoutExtension(std::string_view path);

    // Like GetFileNameWithoutExtension, but returns a part of `path` itself.
    static std::string_view GetStem(std::string_view path);

    // Replaces backslashes with slashes.
    static std::string ToPosixPath(std::string_view path);

    static bool IsPathRooted(std::string_view path) { return path.starts_with('/') || path.starts_with('\\'); }

    static constexpr char DirectorySeparatorChar = '/';
    static constexpr char AltDirectorySeparatorChar = '/';
    static constexpr char VolumeSeparatorChar = '/';
    static constexpr char PathSeparator = ':';
    static constexpr std::string_view PathSeparatorChars = "/\\";
    static constexpr std::string_view InvalidPathChars{"\0", 1};

    // Nothing calls these yet.

    // Returns the extension with its dot, or an empty string when there is no extension.
    static std::string GetExtension(std::string_view path);

    // The dot of `extension` is optional. An empty `extension` removes the old one.
    static std::string ChangeExtension(std::string_view path, std::string_view extension);

    // Makes the path absolute against the working directory, and resolves "." and "..". Symbolic links are not
    // followed.
    static std::string GetFullPath(std::string_view path);

    // The folder for temporary files, with a "/" at its end.
    static std::string GetTempPath();

    // Makes a new, empty file in that folder and answers its path; the caller deletes it.
    // Throws std::system_error when no file can be made.
    static std::string GetTempFileName();

    // A name such as "k3x0qd5a.m2f". No file is made.
    static std::string GetRandomFileName();

    static bool HasExtension(std::string_view path) { return !GetExtension(path).empty(); }

    static std::string_view GetInvalidPathChars() { return InvalidPathChars; }

    static std::string_view GetInvalidFileNameChars() { return {"\0/", 2}; }

    // This platform has no volumes: "C:" is a name like any other.
    static bool HasVolumePrefix(std::string_view /*path*/) { return false; }

    // Gives "/" for a rooted path, else the empty text.
    static std::string GetPathRoot(std::string_view path) { return IsPathRooted(path) ? "/" : ""; }
};
} // namespace Ombrine

// Saves and loads a value that lists its FIELDS, as a JSON file.
struct FileUtils {
    // Creates missing folders and replaces the file atomically. Returns false when the file can't be written.
    template <class T>
    static bool Save(const std::string& path, const T& value)
    {
        return Save(path, &value, *engine::TypeOf<T>());
    }

    // Returns false and resets `value` to its default when the file is missing or malformed.
    template <class T>
    static bool Load(const std::string& path, T& value)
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
