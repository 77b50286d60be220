#include "app/scenes/LoadManager.h"
#include "assets/DownloadManager.h"
#include "builder/ContentBuilder.h"
#include "builder/content/RowStream.h"
#include "builder/content/Zip.h"
#include "builder/tables/TableFiles.h"
#include "core/ids/settings.h"
#include "core/io/BinaryUtil.h"
#include "data/tables/TableLoader.h"
#include "data/tables/TableReflection.h"
#include "data/tables/system/ConfigTable.h"
#include "data/tables/texts/ProhibitedNameTable.h"
#include "data/tables/texts/StringTable.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/system/Application.h"
#include "net/NetworkManager.h"

#include <gtest/gtest.h>

using namespace TableData;

namespace {
struct TableLoaderTest : testing::Test {
    TableLoaderTest()
    {
        NetworkManager::SetDataTable(key);
        NetworkManager::SetLocalizingTable(builder::LocalizingKey());
    }

    void TearDown() override
    {
        for (const std::string& folder : {common, language, prohibited})
            Files::Delete(folder);
    }

    template <class Record>
    static std::string StreamOf(const Record& row)
    {
        std::string stream;
        builder::AppendRow(stream, row);
        return stream;
    }

    static std::string ListOf(const std::string& name, const std::string& stream)
    {
        return R"([{"name":"Gone","hash":""},{"name":")" + name + R"(","hash":")" +
               Ombrine::BinaryUtil::GetMd5(stream) + R"("}])";
    }

    static std::string Encrypt(const std::string& bytes, const SecureKey& with)
    {
        return with.CreateCrypto().Encrypt(bytes).value();
    }

    const SecureKey key = builder::DataTableKey();
    const std::string common = DownloadManager::GetTablePath();
    const std::string language = DownloadManager::GetTablePath(LanguageManager_eLanguage::en);
    const std::string prohibited = DownloadManager::GetProhibitedTablePath();
    const std::string config = StreamOf(ConfigProto{.configIndex = 103, .value1 = "3"});
};
} // namespace

TEST_F(TableLoaderTest, TheSignInLoadsEncryptedTablesAndTexts)
{
    const std::string texts = StreamOf(DataLocalizingProto{"Tag", "Text"});
    const std::string words = StreamOf(ProhibitedProto{1, "bad"});
    Files::Write(common + "configtable.bin", builder::EncryptTableFile(config, key));
    Files::Write(language + "configtable.bin", builder::EncryptTableFile(texts, builder::LocalizingKey()));
    Files::Write(prohibited + "en_words.bin", words);
    TableReflection::SetTableAlias(ProhibitedNameTable::Raw(), "en_words");
    ASSERT_TRUE(TableLoader::SetHashToTable(Encrypt(ListOf("configTABLE", config), key), false));
    ASSERT_TRUE(TableLoader::SetHashToTable(Encrypt(ListOf("ConfigTable", texts), builder::LocalizingKey()), true));
    ASSERT_TRUE(TableLoader::SetHashToTable(ListOf("en_words", words), false));

    BaseTable::SuppressAutoLoad = false;
    bool isDone = false;
    LoadManager::Instance()->loadingEndCallBack = [&] { isDone = true; };
    TableLoader::StartLoadTable();
    for (int32_t frame = 0; frame < 1000 && !isDone; ++frame)
        Application::Step();
    ASSERT_TRUE(isDone);
    EXPECT_EQ(ConfigTable::DataCount(), 1);
    EXPECT_EQ(StringTable::ByTag("Tag"), "Text");
    EXPECT_EQ(ProhibitedNameTable::DataCount(), 0) << "this table waits for its first use";
    EXPECT_TRUE(ProhibitedNameTable::IncludeWordSame("Sinbad"));
}

TEST_F(TableLoaderTest, AnUnreadableListChangesNothing)
{
    const std::string list = ListOf("ConfigTable", config);
    const std::string halfSound = list.substr(0, list.size() - 1) + R"(,{"name":[]}])";
    for (const std::string& bytes :
         {std::string(), list + "\n", halfSound, Encrypt(list, key), Encrypt("{}", builder::LocalizingKey())}) {
        EXPECT_FALSE(TableLoader::SetHashToTable(bytes, true));
        EXPECT_EQ(ConfigTable::Raw().GetLocalizingHash(), "");
        EXPECT_TRUE(ConfigTable::Raw().IsPlainData());
    }
    EXPECT_TRUE(TableLoader::SetHashToTable("[]", false));
}

TEST_F(TableLoaderTest, ADamagedFileIsReportedByItsTableName)
{
    const std::string sound = builder::EncryptTableFile(config, key);

    // The archive's directory and the entry's header both claim a gigabyte.
    std::string huge = builder::Zip({{"rows", config}}, builder::Packing::Deflated);
    huge[25] = huge[huge.rfind("PK\1\2") + 27] = 0x40;

    const std::pair<const char*, std::string> files[] = {
        {"empty", ""},
        {"truncated", sound.substr(0, sound.size() - 16)},
        {"other rows", builder::EncryptTableFile(config + config, key)},
        {"another key", builder::EncryptTableFile(config, builder::LocalizingKey())},
        {"no archive", Encrypt(config, key)},
        {"unpacks to too much", Encrypt(huge, key)},
    };
    ASSERT_TRUE(TableLoader::SetHashToTable(Encrypt(ListOf("ConfigTable", config), key), false));
    BaseTable::SuppressAutoLoad = false;
    std::vector<std::string> log;
    const auto listening = Log::written.Subscribe([&](LogLevel, std::string line) { log.push_back(line); });
    for (const auto& [what, file] : files) {
        SCOPED_TRACE(what);
        log.clear();
        Files::Write(common + "configtable.bin", file);
        EXPECT_FALSE(ConfigTable::Raw().LoadFromFolder(common));
        EXPECT_EQ(ConfigTable::AccountMaxLevel(), 100);
        ASSERT_EQ(log.size(), 1u);
        EXPECT_TRUE(log[0].starts_with("ConfigTable "));
        EXPECT_EQ(log[0].find(key.encryptionKey), std::string::npos);
    }
    Files::Write(common + "configtable.bin", sound);
    EXPECT_TRUE(ConfigTable::Raw().LoadFromFolder(common));
    EXPECT_EQ(ConfigTable::AccountMaxLevel(), 3);
}
