#include "app/settings/LanguageManager.h"
#include "builder/ContentBuilder.h"
#include "builder/content/Draft.h"
#include "builder/content/Steps.h"
#include "core/io/BinaryUtil.h"
#include "data/tables/TableReflection.h"
#include "data/tables/texts/StringTable.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/system/Application.h"
#include "net/NetworkManager.h"
#include "startup/FirstScene.h"
#include "tests/builder/Unzip.h"

#include <regex>
#include <sstream>

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using testing::HasSubstr;

namespace {
// Returns a hash list as the digests by table name.
std::map<std::string, std::string> ReadHashList(const std::string& file, const SecureKey& key, bool isEncrypted)
{
    std::map<std::string, std::string> digests;
    for (const Json& entry : ParseJson(isEncrypted ? key.DecryptAES(file).value() : file))
        digests[entry["name"]] = entry["hash"];
    return digests;
}

void WriteAll(const std::string& folder, const builder::FileMap& files)
{
    for (const auto& [name, bytes] : files)
        ASSERT_EQ(Files::Write(folder + "/" + name, bytes), FileError::None);
}

struct ContentCopy : TestFolder {
    ContentCopy()
    {
        using enum std::filesystem::copy_options;
        std::filesystem::copy("content", path, recursive | copy_symlinks);
    }
};

bool HasWords(const std::string& text)
{
    static const std::regex placeholder(R"(\{[^}]*\})");
    return std::ranges::any_of(std::regex_replace(text, placeholder, ""),
                               [](unsigned char each) { return std::isalpha(each); });
}

// A file whose bytes changed without a reason would be downloaded again at every start.
TEST(ContentBuilder, EqualContentGivesEqualBytes)
{
    const builder::BuiltContent first = builder::BuildContent({.encrypted = true, .version = 7});
    const builder::BuiltContent second = builder::BuildContent({.encrypted = true, .version = 7});
    EXPECT_TRUE(first.delivery == second.delivery);
    EXPECT_TRUE(first.application == second.application);
    EXPECT_EQ(first.delivery.at(builder::TableFolder + "version.vyr"), R"({"table":7,"lang_global":7,"prohibited":7})");
}

TEST(ContentBuilder, TheClientLoadsEveryTableAndTheTexts)
{
    using TableData::TableReflection;

    for (const bool isEncrypted : {false, true}) {
        SCOPED_TRACE(isEncrypted ? "encrypted" : "plain");
        Application::Reset();
        NetworkManager::SetDataTable(builder::DataTableKey());
        NetworkManager::SetLocalizingTable(builder::LocalizingKey());
        const builder::BuiltContent built = builder::BuildContent({.encrypted = isEncrypted});
        const auto served = [&](const char* name) { return built.delivery.at(builder::TableFolder + name); };
        const TestFolder folder;
        WriteAll(folder.path + "/common", Unzip(served("table.dat")));
        WriteAll(folder.path + "/texts", Unzip(served("lang_de.dat")));

        auto digests = ReadHashList(served("table.vyr"), builder::DataTableKey(), isEncrypted);
        EXPECT_EQ(digests.erase("ProhibitedKorWordsTable"), 1u) << "the client knows this name in Korean only";
        EXPECT_EQ(std::ssize(digests), built.tableCount);
        for (const auto& [name, digest] : digests) {
            TableData::BaseTable* table = TableReflection::GetRawInstance(name);
            ASSERT_TRUE(table) << name;
            table->SetHash(digest);
            table->SetEncrypted(isEncrypted);
            EXPECT_TRUE(table->LoadFromFolder(folder.path + "/common/")) << name;
            EXPECT_FALSE(table->IsEmpty()) << name;
        }

        const auto textDigests = ReadHashList(served("lang_de.vyr"), builder::LocalizingKey(), isEncrypted);
        TableReflection::GetRawInstance("ConfigTable")->SetLocalizingHash(textDigests.at("ConfigTable"));
        EXPECT_TRUE(TableData::StringTable::LoadLocalizingTable(folder.path + "/texts/configtable.bin", "ConfigTable"));
        EXPECT_EQ(TableData::StringTable::DataCount(), built.textCount) << "two tags share a key";
        EXPECT_EQ(TableData::StringTable::ByTag("Game.Ash.OneTwo"), "Eins-Zwei");
    }
}

TEST(ContentBuilder, TheListsDescribeTheBundlesThatAreServed)
{
    const builder::BuiltContent built = builder::BuildContent();
    const auto served = [&](const std::string& name) { return built.delivery.at(builder::BundleFolder + name); };
    const Json manifest = ParseJson(Unzip(served("android")).at("AssetBundleManifest.json"));
    std::map<std::string, builder::FileMap> packs;
    for (const auto& [name, content] : manifest.items())
        if (content.is_object())
            packs[name] = Unzip(served(name));

    std::istringstream list(served("bundle.manifest"));
    for (std::string line; std::getline(list, line);) {
        const std::string name = line.substr(0, line.find(':'));
        const std::string bytes = served(name);
        EXPECT_EQ(line, fmt::format("{}:{}:{}", name, Ombrine::BinaryUtil::GetMd5(bytes), bytes.size()));
        size_t places = manifest.count(name);
        for (const auto& [pack, bundles] : packs) {
            places += bundles.count(name);
            EXPECT_EQ(bundles.contains(name), manifest[pack].contains(name)) << name;
            EXPECT_TRUE(!bundles.contains(name) || bundles.at(name) == bytes) << name;
        }
        EXPECT_EQ(places, 1u) << name << " is fetched singly or in one pack";
    }
    EXPECT_LE(manifest.size(), 8u) << "the first start fetches each of these";
    EXPECT_TRUE(packs["game.zip"].contains("bg_yard"));
    EXPECT_TRUE(packs["ui.zip"].contains("prefabs_ui_data_ui_game_p_shopwarning"));

    // The first start would replace a built-in bundle that differs from the served one.
    for (const char* name : {"builtintable", "font", "shaders", "ui"}) {
        const std::string bundle = fmt::format("resourcesassets_{}", name);
        EXPECT_TRUE(built.application.at("assetbundles/" + bundle) == served(bundle)) << bundle;
    }
}

// The engine reports what the builder can't see, such as a reference to a child that doesn't exist.
TEST(ContentBuilder, EveryAssetLoadsWithoutComplaint)
{
    const builder::BuiltContent built = builder::BuildContent();
    const TestFolder folder;
    WriteAll(folder.path, built.application);
    WriteAll(folder.path, built.delivery);
    Application::Start({.content = folder.path, .headless = true});
    NameLayers();
    const auto listening = Log::written.Subscribe([](LogLevel level, const std::string& line) {
        if (level != LogLevel::Info)
            ADD_FAILURE() << line;
    });

    std::vector<Ref<Bundle>> bundles;
    for (const auto& [path, bytes] : built.delivery) {
        if (!path.starts_with(builder::BundleFolder) || path.find('.') != path.npos)
            continue;
        bundles.emplace_back(Bundle::Open(folder.path + "/" + path));
        ASSERT_TRUE(bundles.back()) << path;
    }
    for (const Ref<Bundle>& bundle : bundles) {
        for (const std::string& name : bundle->AssetNames()) {
            if (name.starts_with("scenes/"))
                EXPECT_TRUE(World::Load(name.substr(name.find('/') + 1))) << name;
            else
                EXPECT_TRUE(bundle->Load<Object>(name)) << name;
        }
    }

    // A scene that names a class which is not registered can't load in silence; the builder has warned of it.
    for (const std::string& scene : World::BuildScenes()) {
        const auto isAbout = [&](const std::string& warning) { return warning.starts_with("scenes/" + scene); };
        EXPECT_TRUE(std::ranges::any_of(built.warnings, isAbout) || World::Load(scene)) << scene;
    }
}

TEST(ContentBuilder, ATranslationChangesItsLanguageAndLeavesTheRestEnglish)
{
    const ContentCopy folder;
    Files::Write(folder.path + "/texts/fr.json", R"({"builtin": {"Game.Start.Later": "Plus tard"},
                                                     "game": {"Game.Lobby.Menu.Mail": "Courrier"}})");
    const builder::BuiltContent built = builder::BuildContent({.folder = folder.path});
    const auto textsOf = [&](const std::string& language) {
        return Unzip(built.delivery.at(builder::TableFolder + "lang_" + language + ".dat")).at("configtable.bin");
    };
    EXPECT_THAT(textsOf("fr"), testing::AllOf(HasSubstr("Plus tard"), HasSubstr("Courrier"), HasSubstr("Try again")));
    EXPECT_THAT(textsOf("en"), testing::Not(HasSubstr("Courrier")));
}

// What a language lacks would be read in English. Texts without letters are the same everywhere, and so are the
// names of the languages.
TEST(ContentBuilder, EveryLanguageThatAPlayerCanChooseHasAllTexts)
{
    const builder::Draft draft = builder::ReadContent("content");
    for (const auto language : LanguageManager::GetActivedLanguageAll()) {
        const std::string name = LanguageManager::GetLanguageName(language);
        if (name == "en")
            continue;
        const auto translation = draft.translations.find(name);
        ASSERT_NE(translation, draft.translations.end()) << name;
        std::vector<std::string> missing;
        for (const auto* texts : {&draft.builtinTexts, &draft.gameTexts, &draft.serverTexts})
            for (const auto& [tag, text] : *texts)
                if (HasWords(text) && !tag.starts_with("System.Global.Country.") && !translation->second.contains(tag))
                    missing.push_back(tag);
        EXPECT_THAT(missing, testing::IsEmpty()) << "texts/" << name << ".json";
    }
}

// The lobby gives hours and minutes beside the season's days, which the English text leaves out. The profile gives the
// height alone, but the builder can't know that.
TEST(ContentBuilder, ATranslationMayFillInMoreThanTheOriginal)
{
    const ContentCopy folder;
    Files::Write(folder.path + "/texts/de.json",
                 R"({"game": {"System.Corvane.Lobby.Season.Remain.Day.Name": "noch {0} T {1} Std",
                              "Game.Profile.Height.Value": "{1} cm"}})");
    EXPECT_THAT(builder::BuildContent({.folder = folder.path}).warnings,
                testing::IsSupersetOf({HasSubstr("Season.Remain.Day"), HasSubstr("Game.Profile.Height")}));
}

TEST(ContentBuilder, AStageMayHoldTheArenaInAGroupOfItsScenery)
{
    const ContentCopy folder;
    Files::Write(folder.path + "/templates/Scenery/Zed.json", R"({ "like": "@Scenery/Yard",
        "children": [{ "name": "All", "children": [{ "like": "@Scenery/Arena" }] }] })");
    Files::Write(folder.path + "/stages/Zed.json", R"({
        "row": { "resourceMapIndex": 3 },
        "objects": [{ "name": "All", "children": [{ "like": "@Scenery/Zed" }] }] })");
    EXPECT_NO_THROW(builder::BuildContent({.folder = folder.path}));
}

TEST(ContentBuilder, WhatEditorsPutBesideAFileIsNoContent)
{
    const ContentCopy folder;
    for (const char* name : {"New.json~", "#New.json#", ".New.json.swp"})
        std::filesystem::copy("content/fighters/Ash.json", folder.path + "/fighters/" + name);
    std::filesystem::create_symlink("somebody@desk.1234", folder.path + "/fighters/.#New.json");
    EXPECT_NO_THROW(builder::BuildContent({.folder = folder.path}));
}

// Builds the project's content with that file in place of its own.
void ExpectMistake(const std::string& file, const std::string& content, const char* place, const char* reason)
{
    const ContentCopy folder;
    Files::Write(folder.path + "/" + file, content);
    EXPECT_THAT([&] { builder::BuildContent({.folder = folder.path}); },
                testing::ThrowsMessage<builder::ContentError>(testing::AllOf(HasSubstr(place), HasSubstr(reason))));
}

TEST(ContentBuilder, ATableWithoutAFileIsEmpty)
{
    const ContentCopy folder;
    std::filesystem::remove_all(folder.path + "/tables");
    EXPECT_NO_THROW(builder::BuildContent({.folder = folder.path}));
}

TEST(ContentBuilder, AMistakeIsReportedWithItsPlace)
{
    struct Case {
        const char* file;
        const char* content;
        const char* place;
        const char* reason;
    };

    const Case cases[] = {
        {"tables/RankTable.json", "[{\n\"rank\": }]", "tables/RankTable.json", "line 2"},
        {"tables/RankTable.json", R"([{"rank": 1}, {"rnak": 2}])", "tables/RankTable.json, row 2", "rnak"},
        {"tables/RankTable.json", R"([{"maxAP": 1.5}])", "tables/RankTable.json, row 1", "maxAP"},
        {"tables/RankTable.json", R"({"columns": ["rank"], "rows": [[1, 2]]})", "row 1", "a list of 1 values"},
        {"tables/RankTable.json", R"([{"rank": 1, "maxAP": 2, "rank": 3}])", "tables/RankTable.json",
         "\"rank\" stands twice"},
        {"tables/RnakTable.json", R"([{"rank": 1}])", "tables/RnakTable.json", "no table RnakTable"},
        {"fighters/Zed.json", R"({"row": {"characterIndex": 1}, "skills": []})", "Zed.json", "the index 1"},
        {"fighters/Zed.json",
         R"({"row": {"characterIndex": 99}, "skills": [{"index": 9901, "name": "Zap", "follows": "Zip"}]})",
         "fighters/Zed.json, skill Zap", "Zip is not found"},
        {"fighters/Zed.json",
         R"({"row": {"characterIndex": 99}, "skills": [{"index": 9901, "name": "Zap", "slot": "Combo"}]})",
         "fighters/Zed.json, skill Zap", "taken by fighters/Common.json, skill Combo1"},
        {"fighters/Zed.json", R"({"row": {"characterIndex": 99}, "skills": []})", "fighters/Zed.json",
         "no skill has the slot ActiveSkill_1"},
        {"fighters/Zed.json",
         R"({"row": {"characterIndex": 99}, "skills": [{"index": 9901, "name": "Drive", "slot": "ActiveSkill_1"}]})",
         "fighters/Zed.json, skill Drive", "fighters/Ash.json, skill Drive"},
        {"fighters/Zed.json", R"({"row": {"characterIndex": 99, "yearIndex": 2}, "skills": []})", "fighters/Zed.json",
         "yearIndex must be 1"},
        {"stages/Zed.json", R"({"row": {"resourceMapIndex": 1}, "objects": []})", "stages/Zed.json",
         "row has the resourceMapIndex 1"},
        {"texts/fr.json", R"({"game": {"Game.Nowhere": "Nulle part"}})", "texts/fr.json", "no text Game.Nowhere"},
        {"texts/fr.json", R"({"game": {"Game.Profile.Height.Value": "{0 cm"}})", "texts/fr.json",
         "Game.Profile.Height.Value can't be filled in"},
        {"texts/fr.json", R"({"game": {"Game.ShopGoods.Diamonds1200": "1,200 diamants"}})", "texts/fr.json",
         "1,200, which this language writes as 1\u202F200"},
        {"texts/french.json", "{}", "texts/french.json", "the languages are ja, ko, en"},
        {"templates/Test/A.B.json", "{}", "templates/Test/A.B.json", "no dot"},
        {"templates/Test/A.json", R"({"like": "@Test/B"})", "templates/Test/A.json", "@Test/B leads nowhere"},
        {"scenes/Test.json", R"([{"like": "@Test/B"}])", "scenes/Test.json", "@Test/B leads nowhere"},
        {"templates/Test/A.json", R"({"children": [{"name": "Box", "components": [{"type": "Light", "hue": 1}]}]})",
         "templates/Test/A.json > Box", "no member hue"},
        {"templates/Test/A.json", R"({"components": [{"type": "SphereCollider", "radius": "big"}]})",
         "templates/Test/A.json", "SphereCollider::radius"},
        {"templates/Test/A.json", R"({"components": [{"type": "Light", "color": "bright"}]})", "templates/Test/A.json",
         "Light::color"},
        {"templates/Test/A.json", R"({"frames": 9, "poses": [[0, "stnace"]]})", "Test/A.json", "pose stnace"},
        {"templates/Test/A.json", R"({"frames": 9, "poses": [[5, "jab"], [2, "jab"]]})", "Test/A.json", "frame 2"},
        {"sounds.json", R"({"Test/Beep": {"hz": 440}})", "sounds.json, Test/Beep", "seconds"},
        {"music/Zed.json",
         R"({"path": "Test/Zed", "beatsPerMinute": 120, "instruments": {"lead": {"like": "lead"}},
             "sections": {"verse": {"chords": "C | F", "lead": "c5 e5 | h5 -"}}, "order": ["verse"]})",
         "music/Zed.json, verse, lead, bar 2", "h5 is no note"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.content);
        ExpectMistake(c.file, c.content, c.place, c.reason);
    }
}

TEST(ContentBuilder, ASlipInAGoodFileIsReportedWithItsPlace)
{
    struct Case {
        const char* file;
        std::string right;
        const char* wrong;
        const char* place;
        const char* reason;
    };

    const Case cases[] = {
        {"fighters/Ash.json", "\"move\"", "\"speed\"", "fighters/Ash.json, row", "key 'move' not found"},
        {"fighters/Ash.json", "\"KnockDown\"", "\"KnockDwon\"", "fighters/Ash.json > Ash > Skills_C > DriveThree",
         "\"KnockDwon\" doesn't fit SkillImpactInfo::m_reactionType"},
        {"fighters/Ash.json", "\"#d8432f\"", "\"d8432f\"", "fighters/Ash.json", "_Color is a colour"},
        {"stages/Yard.json", "@Scenery/Arena", "@Scenery/Yard", "stages/Yard.json", "@Scenery/Arena"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.wrong);
        std::string content;
        Files::Read(std::string("content/") + c.file, content);
        const size_t at = content.find(c.right);
        ASSERT_NE(at, content.npos);
        ExpectMistake(c.file, content.replace(at, c.right.size(), c.wrong), c.place, c.reason);
    }
}
} // namespace
