// The build's tool that writes the files which lie beside the program: make_application CONTENT_FOLDER TARGET_FOLDER
#include "engine/base/Files.h"
#include "peers/content/Bundles.h"
#include "peers/content/Draft.h"
#include "peers/content/Steps.h"

#include <fmt/format.h>

static void WriteApplication(const std::string& content, const std::string& target)
{
    using namespace engine;

    const peers::FileMap files = peers::ApplicationFiles(peers::ReadContent(content));
    Files::Delete(target);
    for (const auto& [path, bytes] : files)
        if (Files::Write(target + "/" + path, bytes) != FileError::None)
            throw std::runtime_error(fmt::format("{}/{} can't be written", target, path));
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
