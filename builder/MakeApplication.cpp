// The build's tool that writes the files which lie beside the program: make_application CONTENT_FOLDER TARGET_FOLDER
#include "builder/content/Bundles.h"
#include "builder/content/Draft.h"
#include "builder/content/Steps.h"
#include "engine/base/Files.h"

#include <filesystem>

#include <fmt/format.h>

static void WriteApplication(const std::string& content, const std::string& target)
{
    using namespace engine;

    // A running program may read the folder meanwhile, so every file is replaced in one step.
    const builder::FileMap files = builder::ApplicationFiles(builder::ReadContent(content));
    for (const auto& [path, bytes] : files)
        if (Files::Write(target + "/" + path, bytes) != FileError::None)
            throw std::runtime_error(fmt::format("{}/{} can't be written", target, path));

    std::vector<std::filesystem::path> outdated;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(target))
        if (entry.is_regular_file() && !files.contains(entry.path().lexically_relative(target).string()))
            outdated.push_back(entry.path());
    for (const std::filesystem::path& path : outdated)
        Files::Delete(path);
}

int main(int count, char** arguments)
{
    if (count != 3) {
        fmt::print(stderr, "make_application CONTENT_FOLDER TARGET_FOLDER\n");
        return 2;
    }
    try {
        WriteApplication(arguments[1], arguments[2]);
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "error: {}\n", error.what());
        return 1;
    }
}
