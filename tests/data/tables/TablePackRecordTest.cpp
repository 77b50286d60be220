#include "core/io/PathUtil.h"
#include "data/tables/TablePackRecord.h"
#include "engine/base/Files.h"

#include <gtest/gtest.h>

using namespace TableData;

namespace {
struct TablePackRecordTest : testing::Test {
    void TearDown() override
    {
        TablePackRecord::ResetVersions();
        Files::Delete(folder);
    }

    static std::string StoredPacks()
    {
        const TablePackRecord record;
        std::string text;
        for (const auto& pack : record.Packs())
            text += pack.pack + " " + std::to_string(pack.version) + (pack.reset ? " reset;" : ";");
        return text;
    }

    const std::string folder = PathUtil::GetStorageFilePath("pack/");
};
} // namespace

TEST_F(TablePackRecordTest, CommittedPacksComeFirst)
{
    Files::Write(TablePackRecord::FilePath(), "\x3A\x09\x0A\x05table\x10\x0C\x3A\x0F\x0A\x0Blang_global\x10\x03");
    TablePackRecord record;
    record.FindOrAdd("prohibited");
    record.Finish();
    EXPECT_EQ(StoredPacks(), "table 12;lang_global 3;");
    record.Commit(record.FindOrAdd("LANG_global"), 4);
    EXPECT_EQ(StoredPacks(), "lang_global 4;");
    record.Finish();
    EXPECT_EQ(StoredPacks(), "lang_global 4;table 12;");
    TablePackRecord::ResetContents();
    EXPECT_EQ(StoredPacks(), "lang_global 4 reset;table 12 reset;");
}

TEST_F(TablePackRecordTest, ACutFileKeepsItsWholePacks)
{
    Files::Write(TablePackRecord::FilePath(), "\x3A\x09\x0A\x05table\x10\x0C\x3A\x0F\x0A\x0Blang");
    EXPECT_EQ(StoredPacks(), "table 12;");
}

TEST_F(TablePackRecordTest, APackIsValidWithAllItsFiles)
{
    struct Case {
        const char* name;
        int32_t size;
        bool isValid;
    };

    const Case cases[] = {
        {"a.bin", 3, true}, {"a.bin", 4, false}, {"missing.bin", -1, false}, {"../pack/a.bin", 3, false}};
    Files::Write(folder + "a.bin", "abc");
    for (const Case& c : cases) {
        TablePackRecord::TablePack pack;
        pack.RecordFile(c.name, 99);
        pack.RecordFile(c.name, c.size);
        EXPECT_EQ(pack.IsValid(folder), c.isValid) << c.name << " " << c.size;
        pack.reset = true;
        EXPECT_FALSE(pack.IsValid(folder));
    }
}
