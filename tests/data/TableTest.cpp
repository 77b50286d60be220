#include "assets/DownloadManager.h"
#include "core/io/SecureKey.h"
#include "data/tables/TableInstance.h"
#include "data/tables/TableReflection.h"
#include "data/tables/items/JewelLevelTable.h"
#include "engine/base/Files.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

using namespace TableData;
using namespace std::literals;

namespace {
struct Word {
    int32_t number = 0;
    std::string text;

    int32_t index() const { return number; }
    FIELDS(Word, (1, number), (2, text))
};

void CheckWord(const Word& word)
{
    if (word.text == "bad")
        throw std::runtime_error("a bad word");
}

struct List : BaseTableList<List, Word> {
    void OnDataLoad(Word& word) const override { CheckWord(word); }
};

struct Dictionary : BaseTableDic<Dictionary, Word> {
    void OnDataLoad(Word& word) const override { CheckWord(word); }
};

struct Groups : BaseTableMultiList<Groups, Word> {
    static int32_t OnQueryGroup(const Word& word) { return word.number; }
};

const std::vector<Word> words = {{30, "c"}, {10, "a"}, {20, "bad"}, {20, "b"}, {10, "A"}};

std::string Join(std::span<const Word> rows)
{
    std::string text;
    for (const Word& row : rows)
        text += row.text + " ";
    return text;
}

// One row: level 3, index 30.
constexpr auto jewels = "\x0A\x04\x10\x1E\x28\x03"sv;
constexpr auto jewelsDigest = "86DCA4BA4B19090CAE72C2B41E17B36A";

struct TableFileTest : testing::Test {
    static void Put(std::string_view bytes)
    {
        ASSERT_EQ(Files::Write(DownloadManager::GetTablePath() + "jewelleveltable.bin", bytes), FileError::None);
    }

    void TearDown() override { Files::Delete(DownloadManager::GetTablePath()); }

    JewelLevelTable& table = JewelLevelTable::Raw();
};
} // namespace

TEST(Table, OrdersRowsAndFindsThem)
{
    List::SetRows(words);
    EXPECT_EQ(Join(List::Iter()), "a A b c ");
    EXPECT_EQ(List::Find(10)->text, "a");
    EXPECT_EQ(List::Find(25), nullptr);
    EXPECT_EQ(List::FindLast([](const Word& word) { return word.number == 10; })->text, "A");
    EXPECT_EQ(List::FindAll([](const Word& word) { return word.number > 10; }).size(), 2u);

    Dictionary::SetRows(words);
    EXPECT_EQ(Join(Dictionary::Iter()), "a b c ") << "the first sound row of each key stays";

    Groups::SetRows(words);
    EXPECT_EQ(Groups::Raw().Count(), 3);
    EXPECT_EQ(Join(Groups::Find(20)), "bad b ");
    EXPECT_TRUE(Groups::Find(25).empty());
}

TEST(Table, RowsOutliveTheirTable)
{
    List::SetRows(words);
    const Word* word = List::Find(10);
    List::Raw().Purge();
    EXPECT_EQ(List::Find(10), nullptr);
    List::SetRows({{10, "new"}});
    EXPECT_EQ(word->text, "a");
}

TEST(Table, ReadsRowsUntilSomethingElseFollows)
{
    struct Case {
        const char* what;
        std::string_view stream, rows;
    };

    const Case cases[] = {
        {"no row", ""sv, ""},
        {"rows", "\x0A\x05\x08\x01\x12\x01x\x0A\x05\x08\x02\x12\x01y"sv, "x y "},
        {"a broken row between them", "\x0A\x05\x08\x01\x12\x01x\x0A\x02\x12\x09\x0A\x03\x12\x01y"sv, "y x "},
        {"another field ends them", "\x0A\x03\x12\x01x\x12\x01?\x0A\x03\x12\x01y"sv, "x "},
        {"the last one is cut off", "\x0A\x03\x12\x01x\x0A\x03\x12\x01"sv, "x "},
        {"cut behind the tag", "\x0A\x03\x12\x01x\x0A"sv, "x "},
        {"cut inside the length", "\x0A\x03\x12\x01x\x0A\x80"sv, "x "},
        {"a length that never ends", "\x0A\x03\x12\x01x\x0A\xFF\xFF\xFF\xFF\xFF\xFF\xFF"sv, "x "},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        List::Raw().DeserializeProtobuf(c.stream);
        EXPECT_EQ(Join(List::Iter()), c.rows);
    }
}

TEST_F(TableFileTest, TheFirstUseReadsTheFile)
{
    table.SetHash(jewelsDigest);
    Put(jewels);
    EXPECT_EQ(JewelLevelTable::Find(30), nullptr) << "before the hash lists are in";
    BaseTable::SuppressAutoLoad = false;
    ASSERT_TRUE(JewelLevelTable::Find(30));
    EXPECT_EQ(JewelLevelTable::Find(30)->level, 3);
    table.Purge();
    EXPECT_TRUE(JewelLevelTable::Find(30)) << "after a purge";
}

TEST_F(TableFileTest, AMissingFileMayArriveLater)
{
    table.SetHash(jewelsDigest);
    BaseTable::SuppressAutoLoad = false;
    EXPECT_EQ(JewelLevelTable::Find(30), nullptr);
    Put(jewels);
    Application::Step();
    EXPECT_TRUE(JewelLevelTable::Find(30));
}

TEST_F(TableFileTest, AWrongFileLeavesTheTableEmpty)
{
    Put(jewels);
    const std::string path = DownloadManager::GetTablePath() + "jewelleveltable.bin";
    table.SetHash(jewelsDigest);
    ASSERT_TRUE(table.LoadTable(path));
    Put("\x0A\x04\x10\x1E\x28\x04"sv);
    EXPECT_TRUE(table.LoadTable(path)) << "its rows are the right ones already";
    table.SetHash("00000000000000000000000000000000");
    EXPECT_FALSE(table.LoadTable(path));
    EXPECT_TRUE(table.IsEmpty());
    BaseTable::SuppressAutoLoad = false;
    Put(jewels);
    table.SetHash(jewelsDigest);
    Application::Step();
    EXPECT_EQ(JewelLevelTable::Find(30), nullptr) << "not tried again before a purge";
}

TEST_F(TableFileTest, AnEncryptedFileHoldsAnArchive)
{
    const std::string file( // a zip of `jewels`
        "\x14\x97\x65\xB7\x70\xFA\xC5\xCF\x53\x72\x48\xC6\xA3\x59\xD6\x38\xCA\x12\x10\x08\x73\x5A\xB3\xBA\xBB\x70\xAF"
        "\x3C"
        "\x6D\x26\x51\xFC\xFC\x1B\xC9\x81\x1C\xE7\xE3\xFA\xE1\x52\xCF\x3A\x2E\xDB\xC9\x5B\xB0\xC3\x0E\x09\x14\x27\x63"
        "\xAF"
        "\xA3\x8D\x4B\xC3\x8E\x4A\xF8\x16\x1E\xBF\x40\xAE\xED\x4C\x3E\x53\x0D\xCA\xD1\x60\x73\x37\x5A\x68\x7B\x81\xF8"
        "\xDC"
        "\x30\x06\xF0\x64\x44\xBD\xFA\x9D\x61\x6E\x20\xE9\x22\x37\x06\xB8\x35\x1C\xDF\xA3\x77\xB2\x7D\x37\x16\x37\xD0"
        "\x69",
        112);
    const SecureKey key{"000102030405060708090a0b0c0d0e0f", "0f0e0d0c0b0a09080706050403020100"};
    table.SetEncrypted(true);
    EXPECT_FALSE(table.CanLoadTable()) << "without a digest";
    EXPECT_EQ(table.Unpack(file, key, jewelsDigest), jewels);
    EXPECT_EQ(table.Unpack(file, key, ""), std::nullopt);
    EXPECT_EQ(table.Unpack(file, {key.iv, key.iv}, jewelsDigest), std::nullopt) << "a wrong key";
    EXPECT_EQ(table.Unpack(std::string(jewels), key, jewelsDigest), std::nullopt) << "not encrypted";
}

TEST_F(TableFileTest, TablesAreKnownByName)
{
    EXPECT_EQ(TableReflection::GetRawInstance("jewellevelTABLE"), &table);
    EXPECT_EQ(TableReflection::GetRawInstance("NoTable"), nullptr);
    ASSERT_TRUE(TableReflection::SetTableAlias(table, "en_words"));
    EXPECT_EQ(TableReflection::GetRawInstance("EN_Words"), &table);
    EXPECT_EQ(TableReflection::GetRawInstance("JewelLevelTable"), nullptr);
    TableReflection::SetTableAlias(table, "");
    EXPECT_EQ(TableReflection::GetTableAlias(table), "JewelLevelTable");
}
