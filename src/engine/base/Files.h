#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
enum class FileError { None, Missing, Denied, DiskFull, Other };

// Usable from any thread.
struct Files {
    static FileError Read(const std::string& path, std::string& bytes,
                          size_t limit = SIZE_MAX);                          // longer than that: Other
    static FileError Write(const std::string& path, std::string_view bytes); // makes the folders; all of it or nothing
    static FileError Delete(const std::string& path);                        // a folder with all in it
    static bool Exists(const std::string& path);
    static int64_t Size(const std::string& path);
    static int64_t FreeSpace(const std::string& path);                                               // -1: unknown
    static std::vector<std::string> List(const std::string& folder, std::string_view pattern = "*"); // names, sorted
    static std::optional<std::string> Inside(const std::string& folder, std::string_view name); // none if it leaves it
};
} // namespace engine
