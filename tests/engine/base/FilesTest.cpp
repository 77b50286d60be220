#include "engine/base/Files.h"
#include "engine/system/Application.h"
#include "tests/engine/TestFolder.h"

#include <filesystem>
#include <fstream>
#include <thread>

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {
std::string Content(const std::string& path)
{
    std::string bytes;
    return Files::Read(path, bytes) == FileError::None ? bytes : "(unreadable)";
}
} // namespace

TEST(Files, WritesAllOrNothing)
{
    const TestFolder folder;
    const std::string file = folder.path + "/a/b/file";
    EXPECT_EQ(Files::Write(file, "first"), FileError::None);
    EXPECT_EQ(Files::Write(file, std::string_view("se\0cond", 7)), FileError::None);
    EXPECT_EQ(Content(file), std::string("se\0cond", 7));

    EXPECT_EQ(Files::Write(folder.path + "/a", "in the place of a folder"), FileError::Other);
    EXPECT_EQ(Files::Write(file + "/below", "below a file"), FileError::Missing);
    EXPECT_EQ(Content(file), std::string("se\0cond", 7));
    const auto left = std::distance(std::filesystem::recursive_directory_iterator(folder.path), {});
    EXPECT_EQ(left, 3) << "parts of failed writes stay behind";
}

// A program that was killed while it wrote may have had our process number.
TEST(Files, WhatAKilledWriterLeftIsNoObstacle)
{
    const TestFolder folder;
    for (int32_t i = 0; i < 5000; ++i)
        std::ofstream(fmt::format("{}/.{}-{}.part", folder.path, getpid(), i));
    EXPECT_EQ(Files::Write(folder.path + "/file", "whole"), FileError::None);
    EXPECT_EQ(Content(folder.path + "/file"), "whole");
}

TEST(Files, TheNextStartDeletesWhatAKilledWriterLeft)
{
    constexpr int32_t NoProcess = INT32_MAX;
    const TestFolder folder;
    const std::string abandoned = fmt::format("{}/table/common/.{}-1.part", folder.path, NoProcess);
    const std::string kept[] = {
        fmt::format("{}/.{}-1.part", folder.path, getppid()),
        fmt::format("{}/bundle.{}-1.part", folder.path, NoProcess),
        folder.path + "/accounts.json",
    };
    Files::Write(abandoned, "half");
    for (const std::string& file : kept)
        Files::Write(file, "whole");
    Application::Start({.data = folder.path, .headless = true});
    EXPECT_FALSE(Files::Exists(abandoned));
    for (const std::string& file : kept)
        EXPECT_TRUE(Files::Exists(file)) << file;
}

TEST(Files, ReadersSeeOneOfTwoVersionsWhole)
{
    const TestFolder folder;
    const std::string file = folder.path + "/file", a(50000, 'a'), b(70000, 'b');
    Files::Write(file, a);
    std::thread writer([&] {
        for (int i = 0; i < 50; ++i)
            Files::Write(file, i % 2 ? a : b);
    });
    for (int i = 0; i < 200; ++i) {
        const std::string seen = Content(file);
        ASSERT_TRUE(seen == a || seen == b) << seen.size();
    }
    writer.join();
}

TEST(Files, ReadTellsWhyNot)
{
    const TestFolder folder;
    Files::Write(folder.path + "/file", "12345");
    mkfifo((folder.path + "/pipe").c_str(), 0600);

    struct Case {
        const char* name;
        size_t limit;
        FileError error;
    };

    const Case cases[] = {
        {"file", 5, FileError::None},          {"file", 4, FileError::Other},     {"none", 5, FileError::Missing},
        {"file/below", 5, FileError::Missing}, {".", SIZE_MAX, FileError::Other}, {"pipe", SIZE_MAX, FileError::Other},
    };
    for (const Case& c : cases) {
        std::string bytes = "old";
        EXPECT_EQ(Files::Read(folder.path + "/" + c.name, bytes, c.limit), c.error) << c.name;
        EXPECT_EQ(bytes, c.error == FileError::None ? "12345" : "") << c.name;
    }
    EXPECT_EQ(Files::Size(folder.path + "/file"), 5);
    EXPECT_EQ(Files::Size(folder.path + "/none"), -1);
    EXPECT_GT(Files::FreeSpace(folder.path + "/none/below"), 0);
}

TEST(Files, NamesNeverLeaveTheirFolder)
{
    namespace fs = std::filesystem;
    const TestFolder folder;
    const std::string inner = folder.path + "/inner";
    fs::create_directories(inner + "/real");
    fs::create_directories(folder.path + "/inner-too");
    fs::create_symlink("../", inner + "/up");
    fs::create_symlink("../inner-too", inner + "/neighbour");
    fs::create_symlink("/nowhere/at/all", inner + "/dangling");
    fs::create_symlink("real", inner + "/near");

    struct Case {
        std::string_view name;
        bool isInside;
    };

    const Case cases[] = {
        {"a", true},
        {"real/a.txt", true},
        {"near/a", true},
        {"..a/b..", true},
        {"new/folder/file", true},
        {"", false},
        {".", false},
        {"..", false},
        {"../inner/a", false},
        {"real/../../a", false},
        {"/etc/passwd", false},
        {"a\\..\\b", false},
        {{"a\0b", 3}, false},
        {"up/a", false},
        {"neighbour/a", false},
        {"dangling", false},
    };
    for (const Case& c : cases) {
        const std::string path = Files::Inside(inner, c.name).value_or("none");
        EXPECT_EQ(path, c.isInside ? inner + "/" + std::string(c.name) : "none") << c.name;
    }
}

TEST(Files, TemporaryFilesHaveAPlaceWhateverTMPDIRNames)
{
    struct Case {
        const char* named;
        const char* expected;
    };

    const TestFolder folder;
    const std::string file = folder.path + "/file";
    Files::Write(file, "x");
    const Case cases[] = {
        {folder.path.c_str(), folder.path.c_str()},
        {"/nowhere", "/tmp"},
        {file.c_str(), "/tmp"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.named);
        setenv("TMPDIR", each.named, 1);
        EXPECT_EQ(Files::SystemTemporaryFolder(), each.expected);
    }
    unsetenv("TMPDIR");
}

TEST(Files, ListsAndDeletes)
{
    const TestFolder folder;
    for (const char* name : {"b.json", "a.json", "c.txt", ".hidden.json", "sub/d.json"})
        Files::Write(folder.path + "/" + name, "");
    EXPECT_EQ(Files::List(folder.path, "*.json"), (std::vector<std::string>{"a.json", "b.json"}));
    EXPECT_EQ(Files::List(folder.path).size(), 4u);
    EXPECT_TRUE(Files::List(folder.path + "/none").empty());
    EXPECT_EQ(Files::Delete(folder.path + "/sub"), FileError::None);
    EXPECT_FALSE(Files::Exists(folder.path + "/sub"));
    EXPECT_EQ(Files::Delete(folder.path + "/sub"), FileError::Missing);
}
