#pragma once
#include <cstdlib>
#include <filesystem>
#include <string>

// A folder of its own for one test, gone with it.
struct TestFolder {
    std::string path = (std::filesystem::temp_directory_path() / "test-XXXXXX").string();

    TestFolder()
    {
        if (!mkdtemp(path.data()))
            std::abort();
    }

    TestFolder(const TestFolder&) = delete;

    ~TestFolder()
    {
        std::error_code error;
        std::filesystem::remove_all(path, error);
    }
};
