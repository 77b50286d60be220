/*
 * Checks that what Settings keeps lasts from one run of the application to the next, and what it
 * makes of a damaged file. StartAgain stands for a new run: it resets Application and starts it on
 * the same folder, so values have to come back through settings.json. They get there by Flush or
 * by a regular end.
 */
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/system/Application.h"
#include "engine/system/Settings.h"
#include "tests/engine/TestFolder.h"

#include <gtest/gtest.h>

namespace {
struct SettingsTest : testing::Test {
    TestFolder folder;
    std::string file = folder.path + "/settings.json";

    SettingsTest() { StartAgain(); }

    // The body runs before folder is destroyed, so the application is reset while its data folder
    // still exists.
    ~SettingsTest() override { Application::Reset(); }

    void StartAgain()
    {
        Application::Reset();
        Application::Start({.data = folder.path, .headless = true});
    }

    std::string Stored()
    {
        std::string text;
        Files::Read(file, text);
        return text;
    }
};
} // namespace

TEST_F(SettingsTest, LastAfterFlush)
{
    Settings::Set("int", INT32_MIN);
    // 0.1 has no exact binary form, so the text needs enough digits to give back the same float;
    // 2.0 must return as a float and not as a whole number.
    Settings::Set("float", 0.1f);
    Settings::Set("whole float", 2.0f);
    Settings::Set("text", std::string("a \"b\" \xff"));
    Settings::Set("gone", 1);
    Settings::Delete("gone");
    EXPECT_EQ(Settings::GetInt("int"), INT32_MIN);
    Settings::Flush();
    StartAgain();
    EXPECT_EQ(Settings::GetInt("int"), INT32_MIN);
    EXPECT_EQ(Settings::GetFloat("float"), 0.1f);
    EXPECT_EQ(Settings::GetFloat("whole float"), 2.0f);
    EXPECT_EQ(Settings::GetText("text"), "a \"b\" \xef\xbf\xbd") << "bytes that are no text are replaced";
    EXPECT_FALSE(Settings::Has("gone"));
    EXPECT_EQ(Settings::GetInt("float", 7), 7) << "another kind reads as the default";
    EXPECT_EQ(Settings::GetText("int", "none"), "none");
}

TEST_F(SettingsTest, LastAfterARegularEnd)
{
    // No Flush follows: what a listener sets while the application quits must still reach the
    // file.
    const Subscription last = Application::quitting.Subscribe([] { Settings::Set("asked", "at the end"); });
    Application::Quit();
    Application::Step();
    StartAgain();
    EXPECT_EQ(Settings::GetText("asked"), "at the end");
}

TEST_F(SettingsTest, AStrangeFileCountsAsEmpty)
{
    struct Case {
        const char* what;
        std::string text;
        int32_t lines, kept;
    };

    // A file gets one line in the log however many members are wrong: a, b and c of the alien ones
    // give 1, and kept is still read. 18446744073709551615 is 2^64 - 1, which as a signed 64-bit
    // number would be -1.
    const Case cases[] = {
        {"cut short", R"({"kept": 5, "other)", 1, 0},
        {"no settings at all", R"([1, 2])", 1, 0},
        {"empty", "", 1, 0},
        {"alien members", R"({"a": true, "b": [1], "c": 99999999999, "kept": 5})", 1, 5},
        {"a number that wraps to -1", R"({"kept": 18446744073709551615})", 1, 0},
        {"a number beyond a float", R"({"a": 1e300, "kept": 5})", 1, 5},
        {"nested too deeply", R"({"a": )" + std::string(100'000, '[') + std::string(100'000, ']') + R"(, "kept": 5})",
         1, 0},
        {"as it should be", R"({"kept": 5})", 0, 5},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Files::Write(file, c.text);
        StartAgain();
        int32_t lines = 0;
        // Listening starts after StartAgain and still hears the complaint, so the file is read
        // only when settings are first used.
        const Subscription log = Log::written.Subscribe([&](LogLevel, std::string) { ++lines; });
        EXPECT_EQ(Settings::GetInt("kept"), c.kept);
        EXPECT_FALSE(Settings::Has("a"));
        Settings::Flush();
        EXPECT_EQ(Stored(), c.text) << "nothing was set, so the file stays as it is";
        Settings::Set("new", 1);
        Settings::Flush();
        EXPECT_NE(Stored().find("\"new\": 1"), std::string::npos);
        EXPECT_EQ(lines, c.lines);
    }
}
