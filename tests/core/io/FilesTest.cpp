/*
 * Checks hexadecimal texts, MD5 digests, path handling and values kept in files. The tests on
 * files write below the storage folder, each in a folder of its own that it removes at the end.
 * The digest of "a" appears twice: as a known value for GetMd5 and as the file name that
 * ConvertFilenameToMD5 must produce.
 */
#include "core/io/BinaryUtil.h"
#include "core/io/PathUtil.h"
#include "engine/base/Files.h"
#include "engine/math/Math.h"

#include <gtest/gtest.h>

using Ombrine::BinaryUtil, Ombrine::Path;

TEST(BinaryUtil, ReadsAndWritesHexadecimal)
{
    using namespace std::string_literals;

    struct Case {
        const char* hex;
        std::string bytes;
    };

    // Two digits make a byte, and a single one left over is dropped. A character that is no digit
    // counts as 0 instead of failing, so "zz" is one zero byte and "1:" is 0x10; the colon
    // directly follows the 9 in ASCII, where a sloppy range check would let it through. The suffix
    // s keeps the zero byte, at which a plain literal would end.
    for (const Case& c :
         {Case{"", ""}, {"a", ""}, {"0aFf", "\x0A\xFF"}, {"zz", "\0"s}, {"abc", "\xAB"}, {"1:", "\x10"}})
        EXPECT_EQ(BinaryUtil::HexToByteArray(c.hex), c.bytes) << c.hex;
    EXPECT_EQ(BinaryUtil::ByteArrayToHex("\0\xAB"s), "00ab");
}

TEST(BinaryUtil, ChecksDigests)
{
    const std::string hash = "0cc175b9c0f1b6a831c399e269772661";
    EXPECT_EQ(BinaryUtil::GetMd5("a"), hash);
    // Upper and lower case are equal here, but the length must match: a digest that is cut off,
    // too long or empty is refused.
    EXPECT_TRUE(BinaryUtil::VerifyMd5Hash("a", "0CC175B9C0F1B6A831C399E269772661"));
    EXPECT_FALSE(BinaryUtil::VerifyMd5Hash("a", hash.substr(2)));
    EXPECT_FALSE(BinaryUtil::VerifyMd5Hash("a", hash + "00"));
    EXPECT_FALSE(BinaryUtil::VerifyMd5Hash("a", ""));

    const std::string path = PathUtil::GetStorageFilePath("digest/" + std::string("file")), large(200'000, 'x');
    // An ASSERT, since the checks below have nothing to read if the file wasn't written.
    ASSERT_EQ(Files::Write(path, large), FileError::None);
    EXPECT_EQ(BinaryUtil::GetFileMd5(path), BinaryUtil::GetMd5(large));
    EXPECT_EQ(BinaryUtil::GetFileSize(path), 200'000);
    PathUtil::RemoveDirectory(PathUtil::GetStorageFilePath("digest"), true);
    // For a file that is gone, the digest is empty and the size -1, which can't be confused with
    // the 0 of an empty file.
    EXPECT_EQ(BinaryUtil::GetFileMd5(path), "");
    EXPECT_EQ(BinaryUtil::GetFileSize(path), -1);
}

TEST(Path, JoinsAndSplits)
{
    struct Join {
        const char *a, *b, *joined;
    };

    // Backslashes become slashes, and exactly one slash joins the parts. A second path that starts
    // at the root replaces the first.
    for (const Join& c : {Join{"a", "b", "a/b"},
                          {"a/", "b", "a/b"},
                          {"a\\", "b", "a/b"},
                          {"a", "/b", "/b"},
                          {"", "x\\y", "x/y"},
                          {"x\\y", "", "x/y"}})
        EXPECT_EQ(Path::Combine(c.a, c.b), c.joined);

    struct Split {
        const char *path, *folder, *name, *bare, *extension;
    };

    // The folder comes without its last slash, except when it is the root itself. The extension
    // includes its point and starts at the last one within the name, so the point in the folder
    // x.y doesn't count.
    const Split cases[] = {
        {"dir\\file", "dir", "file", "file", ""},
        {"file.png", "", "file.png", "file", ".png"},
        {"/", "", "", "", ""},
        {"/a", "/", "a", "a", ""},
        {"x.y/a.b.c", "x.y", "a.b.c", "a.b", ".c"},
        {"x.y/a", "x.y", "a", "a", ""},
        {"", "", "", "", ""},
    };
    for (const Split& c : cases) {
        SCOPED_TRACE(c.path);
        EXPECT_EQ(Path::GetDirectoryName(c.path), c.folder);
        EXPECT_EQ(Path::GetFileName(c.path), c.name);
        EXPECT_EQ(Path::GetFileNameWithoutExtension(c.path), c.bare);
        EXPECT_EQ(Path::GetExtension(c.path), c.extension);
    }
    // An empty path has an empty folder, as in the table, but one of mere blanks is an error.
    EXPECT_THROW(Path::GetDirectoryName("  "), std::invalid_argument);
    EXPECT_EQ(Path::ChangeExtension("a.b\\c.d", "e"), "a.b/c.e");
    // The folder stays readable; just the name is replaced by its digest.
    EXPECT_EQ(PathUtil::ConvertFilenameToMD5("bundles/a"), "bundles/0cc175b9c0f1b6a831c399e269772661");
}

TEST(FileUtils, KeepsAValue)
{
    const std::string path = PathUtil::GetStorageFilePath("kept/value");
    // Starts with values other than the default, so the test can see that a failed Load resets
    // them.
    Vec3 value{9, 9, 9};
    EXPECT_FALSE(FileUtils::Load(path, value));
    EXPECT_EQ(value, Vec3());
    EXPECT_TRUE(FileUtils::Save(path, Vec3{1, 2.5f, 3}));
    EXPECT_TRUE(FileUtils::Load(path, value));
    EXPECT_EQ(value, (Vec3{1, 2.5f, 3}));
    // JSON that breaks off in the middle. The value read before must not survive, nor may half of
    // a new one appear.
    Files::Write(path, "{\"x\": ");
    EXPECT_FALSE(FileUtils::Load(path, value));
    EXPECT_EQ(value, Vec3());
    PathUtil::RemoveDirectory(PathUtil::GetStorageFilePath("kept"), true);
}
