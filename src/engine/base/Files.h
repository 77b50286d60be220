#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
enum class FileError { None, Missing, Denied, DiskFull, Other };

// Access to the file system. Any thread may call these functions. They block, and report failure by their result.
struct Files {
    // Reads the whole file into `bytes`, which is empty after a failure.
    // Returns FileError::Other for a file of more than `limit` bytes, and for anything but a regular file.
    static FileError Read(const std::string& path, std::string& bytes, size_t limit = SIZE_MAX);

    // Creates missing folders, then replaces the file atomically: after a failure or a crash the old file is intact.
    static FileError Write(const std::string& path, std::string_view bytes);

    // Returns a name in the folder of `path` for a file that is still being written. No other call returns the same
    // one, also not in another process. In the data folder, the next start deletes what a killed program has left.
    static std::string TemporaryName(const std::string& path);

    // Returns the folder in which the system's programs make temporary files: the one that TMPDIR names, or /tmp where
    // nothing can be written there.
    static std::string SystemTemporaryFolder();

    // Deletes a file, or a folder with everything in it. Returns FileError::Missing when there was nothing to delete.
    static FileError Delete(const std::string& path);

    // Is true for folders too.
    static bool Exists(const std::string& path);

    // Returns the file's size in bytes, or -1 for a missing file or a folder.
    static int64_t Size(const std::string& path);

    // Returns the bytes available on the disk of `path`, or -1 when that is unknown. The path need not exist yet.
    static int64_t FreeSpace(const std::string& path);

    // Returns the sorted names of the files and folders directly in `folder` that match the shell pattern.
    // Wildcards don't match a leading dot. A missing folder gives an empty list.
    static std::vector<std::string> List(const std::string& folder, std::string_view pattern = "*");

    // Joins `folder` and an untrusted relative `name`, such as one from a server. The file need not exist.
    // Returns nothing when the name is empty or could escape the folder: it is absolute, has a "." or ".." component,
    // holds a backslash or a NUL, or passes through a symbolic link that doesn't lead into the folder.
    static std::optional<std::string> Inside(const std::string& folder, std::string_view name);
};
} // namespace engine
