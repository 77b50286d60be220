#include "engine/assets/AssetReaders.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/templates/Template.h"
#include "engine/ui/SkeletonGraphic.h"
#include "engine/ui/Text.h"
#include "tests/engine/TestFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <zip.h>

namespace {
using testing::ElementsAre;

struct AssetUser : Component {
    Ref<Material> material;
    Ref<Sprite> sprite;
    std::vector<Ref<TextAsset>> texts;
    Ref<AssetUser> other;
    FIELDS_OF(AssetUser, Component, material, sprite, texts, other)
};

REGISTER(AssetUser, "P_AssetUser_canvas");

struct Bundles : testing::Test {
    using Files = std::vector<std::pair<std::string, std::string>>;
    TestFolder folder;

    Bundles()
    {
        Application::Reset();
        Application::Start({.content = folder.path, .headless = true});
    }

    ~Bundles() override { Application::Reset(); }

    std::string Write(const std::string& name, const Files& files)
    {
        const std::string path = folder.path + "/" + name;
        zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        for (const auto& [file, bytes] : files)
            zip_file_add(zip, file.c_str(), zip_source_buffer(zip, bytes.data(), bytes.size(), 0), 0);
        zip_close(zip);
        return path;
    }

    Bundle* Open(const std::string& name, const Files& files) { return Bundle::Open(Write(name, files)); }

    // Another number in the archive's list of files, such as the size that an entry claims to have.
    void Patch(const std::string& path, size_t offset, uint32_t value)
    {
        std::string bytes;
        engine::Files::Read(path, bytes);
        std::memcpy(&bytes[bytes.find("PK\1\2") + offset], &value, 4);
        engine::Files::Write(path, bytes);
    }
};

constexpr size_t Checksum = 16, UnpackedSize = 24;
} // namespace

TEST_F(Bundles, OpenRefusesWhatIsUnsound)
{
    const auto sound = [&](const char* name) { return Write(name, {{"a/b.txt", "12345"}}); };
    EXPECT_TRUE(Bundle::Open(sound("sound")));
    for (const char* name : {"../a.txt", "/a.txt", "a/../../b.txt", "a\\..\\b.txt", "a/./b.txt", "a//b.txt"})
        EXPECT_FALSE(Open("names", {{"good.txt", ""}, {name, ""}})) << name;
    Patch(sound("huge"), UnpackedSize, 0x7fffffff);
    EXPECT_FALSE(Bundle::Open(folder.path + "/huge"));

    std::string bytes;
    engine::Files::Read(sound("cut"), bytes);
    engine::Files::Write(folder.path + "/cut", std::string_view(bytes).substr(0, bytes.size() - 9));
    EXPECT_FALSE(Bundle::Open(folder.path + "/cut"));
    EXPECT_FALSE(Bundle::Open(folder.path + "/none"));
}

TEST_F(Bundles, ADamagedEntryIsNoAsset)
{
    struct Case {
        size_t offset;
        uint32_t value;
    };

    for (const Case& c : {Case{Checksum, 1}, Case{UnpackedSize, 4}, Case{UnpackedSize, 6}}) {
        const std::string file = Write("bundle", {{"a.txt", "12345"}});
        Patch(file, c.offset, c.value);
        Bundle* bundle = Bundle::Open(file);
        ASSERT_TRUE(bundle);
        EXPECT_FALSE(bundle->Load<TextAsset>("a"));
        bundle->Unload(true);
    }
}

TEST_F(Bundles, FilesBecomeWhatTheyHold)
{
    Bundle* bundle = Open(
        "bundle",
        {
            {"Prefabs/Look.json", R"({"shader": "Character"})"},
            {"Prefabs/Icons.json", R"({"sprites": {"dia": [0, 0, 64, 32]}})"},
            {"Prefabs/Look.txt", "text"},
            {"Prefabs/User.json",
             R"({"components": [{"type": "AssetUser", "material": "@prefabs/look", "sprite": "@Prefabs/Icons/dia"}]})"},
            {"Prefabs/P_AssetUser_canvas.json", ""},
            {"Prefabs/Broken.json", R"({"shader": )"},
        });
    ASSERT_TRUE(bundle);
    std::vector<std::string> registered;
    const Subscription atlases =
        SpriteAtlas::registered.Subscribe([&](SpriteAtlas* atlas) { registered.push_back(atlas->name); });

    const Ref<Material> look = bundle->Load<Material>("LOOK");
    ASSERT_TRUE(look);
    EXPECT_EQ(look->name, "Look");
    EXPECT_EQ(bundle->Load<TextAsset>("look")->bytes, "text");
    EXPECT_EQ(bundle->Load<Material>("Prefabs/look"), look);
    EXPECT_FALSE(bundle->Load<Texture>("look"));
    EXPECT_FALSE(bundle->Load<Material>("Broken"));
    EXPECT_TRUE(registered.empty());

    const Ref<AssetUser> user = bundle->Load<AssetUser>("user");
    ASSERT_TRUE(user);
    EXPECT_THAT(registered, ElementsAre("Icons"));
    EXPECT_EQ(user->material, look);
    EXPECT_EQ(user->sprite->area.width, 64);
    EXPECT_EQ(bundle->Load<SceneObject>("user"), user->object);
    EXPECT_EQ(internal::PathOf(*user->object), "Prefabs/User");
    EXPECT_EQ(internal::PathOf(*user->sprite), "Prefabs/Icons/dia");

    EXPECT_TRUE(bundle->Load<AssetUser>("P_AssetUser_canvas")) << "an empty template is the plain one of its class";
}

TEST_F(Bundles, StandInsForArtAreFiles)
{
    Bundle* bundle = Open(
        "bundle", {
                      {"Look.json",
                       R"({"shader": "Character", "values": {"_Tint": "#ff0000", "_Edge": 0.5, "_Wind": [1, 2, 3]}})"},
                      {"Cat.json", R"({"animations": {"idle": 2.0, "run": 0.5}})"},
                      {"Plain.json", R"({"font": "DejaVu Sans Mono"})"},
                  });
    const auto& values = bundle->Load<Material>("Look")->values;
    EXPECT_EQ(values.at("_Tint"), (Vec4{1, 0, 0, 1}));
    EXPECT_EQ(values.at("_Edge"), (Vec4{0.5f, 0, 0, 0}));
    EXPECT_EQ(values.at("_Wind"), (Vec4{1, 2, 3, 0}));
    EXPECT_EQ(bundle->Load<SkeletonData>("Cat")->animations,
              (std::map<std::string, float>{{"idle", 2.0f}, {"run", 0.5f}}));
    EXPECT_TRUE(bundle->Load<Font>("Plain"));
}

TEST_F(Bundles, WhatIsWrongInAFileIsToldWithItsPlace)
{
    struct Case {
        const char *json, *told;
    };

    const Case cases[] = {
        {R"({"shader": "A", "values": {"_Tint": "reddish"}, "textures": {"_MainTex": "@None"}})",
         "File: values._Tint: a text where an object belongs|File: textures._MainTex: \"@None\" leads nowhere|"},
        {R"({"sprites": {"dia": [0, 0, "wide"]}, "texture": "@None"})",
         "File: sprites.dia.width: a text where a number belongs|File: texture: \"@None\" leads nowhere|"},
        {R"({"pixels": [1e9, 4], "colour": "red"})", "File: no member \"colour\"|File: pixels: no size of a picture|"},
        {R"({"frames": 9, "keys": {"Head": [[0, 1]]}, "events": [{"frame": 1}]})",
         "File: keys.Head[0]: a key has 4 numbers, not 2|File: events[0]: an event calls nothing|"},
        {R"({"states": ["Idle", {"name": "Run", "speed": "fast"}], "parameters": {"Run": "int"}})",
         "File: states[1].speed: a text where a number belongs|File: parameters.Run: \"int\" is none of its "
         "enumerators|"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.json);
        std::string told;
        const Subscription log = Log::written.Subscribe([&](LogLevel, std::string line) { told += line + "|"; });
        Bundle* bundle = Open("bundle", {{"File.json", c.json}});
        bundle->Load<Asset>("File");
        bundle->Unload(true);
        EXPECT_EQ(told, c.told);
    }
}

TEST_F(Bundles, TemplatesMayNameEachOther)
{
    Bundle* bundle = Open("bundle", {{"a.json", R"({"components": [{"type": "AssetUser", "other": "@b"}]})"},
                                     {"b.json", R"({"components": [{"type": "AssetUser", "other": "@a"}]})"}});
    const Ref<AssetUser> a = bundle->Load<AssetUser>("a");
    EXPECT_EQ(a->other, bundle->Load<AssetUser>("b"));
    EXPECT_EQ(a->other->other, a);
}

TEST_F(Bundles, AMissingTemplateIsThePlainOneOfItsClass)
{
    Bundle* bundle = Open("bundle", {{"a.txt", ""}});
    const Ref<AssetUser> plain = bundle->Load<AssetUser>("UI/P_AssetUser_canvas");
    ASSERT_TRUE(plain);
    EXPECT_EQ(bundle->Load<AssetUser>("P_AssetUser_canvas"), plain);
    EXPECT_TRUE(Resources::Load<SceneObject>("P_AssetUser_canvas"));
    EXPECT_FALSE(bundle->Load<SceneObject>("P_Nobody_canvas"));
    EXPECT_THAT(bundle->AssetNames(), ElementsAre("a"));
}

TEST_F(Bundles, WhatIsInUseOutlivesItsBundle)
{
    Bundle* bundle = Open("bundle", {
                                        {"Used.txt", ""},
                                        {"Free.txt", ""},
                                        {"Red.json", R"({"pixels": [4, 4]})"},
                                        {"Icons.json", R"({"sprites": {"dia": [0, 0, 8, 8]}})"},
                                        {"Look.json", R"({"shader": "Character", "textures": {"_MainTex": "@Red"}})"},
                                    });
    const Ref<TextAsset> used = bundle->Load<TextAsset>("Used"), free = bundle->Load<TextAsset>("Free");
    const Ref<Material> look = bundle->Load<Material>("Look");
    const Ref<Texture> red = bundle->Load<Texture>("Red");
    const Ref<SpriteAtlas> icons = bundle->Load<SpriteAtlas>("Icons");
    ASSERT_TRUE(red);

    const Ref<AssetUser> user = SceneObject::Create("User")->Add<AssetUser>();
    user->texts = {used};
    user->material = look->Copy(); // the copy is the program's, its texture the bundle's
    user->sprite = icons->Find("dia");
    user->object->SetActive(false);
    bundle->Unload(true);
    EXPECT_TRUE(used);
    EXPECT_TRUE(red);
    EXPECT_TRUE(user->sprite);
    EXPECT_FALSE(free);
    EXPECT_FALSE(look);

    user->texts.clear();
    user->sprite = {};
    const auto unloading = Resources::UnloadUnused();
    EXPECT_TRUE(used);
    Application::Step();
    EXPECT_TRUE(unloading->IsDone());
    EXPECT_FALSE(used);
    EXPECT_FALSE(icons);
    EXPECT_TRUE(red);
    DestroyNow(user->material);
}

TEST_F(Bundles, UnloadedAloneItLeavesItsAssets)
{
    const Ref<Bundle> bundle = Open("bundle", {{"a.txt", "1"}});
    const Ref<TextAsset> text = bundle->Load<TextAsset>("a");
    const auto late = bundle->LoadAsync<TextAsset>("a");
    bundle->Unload(false);
    EXPECT_FALSE(bundle);
    Resources::UnloadUnused();
    Application::Step();
    EXPECT_TRUE(text);
    EXPECT_TRUE(late->IsDone());
    EXPECT_FALSE(late->result);
}

TEST_F(Bundles, LaterLoadsEndInALaterFrame)
{
    Bundle* bundle = Open("bundle", {{"a.txt", "1"}});
    const auto found = bundle->LoadAsync<TextAsset>("a"), missing = bundle->LoadAsync<TextAsset>("b");
    EXPECT_FALSE(found->IsDone());
    bool wasDone = false;
    World::Post([&] { wasDone = found->IsDone(); });
    Application::Step();
    EXPECT_TRUE(wasDone) << "operations end before posted calls run";
    EXPECT_EQ(found->result, bundle->Load<TextAsset>("a"));
    EXPECT_TRUE(missing->IsDone());
    EXPECT_FALSE(missing->result);
}

TEST_F(Bundles, ManifestFollowsDependencies)
{
    Bundle* bundle = Open(
        "android", {{"AssetBundleManifest.json",
                     R"({"c": ["b"], "a": [], "pack.zip": {"b": ["a", "c"], "e": ["b"]}, "d": ["nobody", "A"]})"}});
    const Ref<BundleManifest> manifest = bundle->Load<BundleManifest>("assetbundlemanifest");
    ASSERT_TRUE(manifest);
    EXPECT_THAT(manifest->bundles, ElementsAre("c", "a", "pack.zip", "d"));
    EXPECT_THAT(manifest->AllDependencies("c"), ElementsAre("a", "b")) << "a circle ends, and nobody needs himself";
    EXPECT_THAT(manifest->AllDependencies("e"), ElementsAre("c", "a", "b"));
    EXPECT_THAT(manifest->AllDependencies("D"), ElementsAre("a"));
    EXPECT_THAT(manifest->AllDependencies("unknown"), ElementsAre());
}

TEST_F(Bundles, ScenesComeOutOfOpenBundles)
{
    Bundle* bundle = Open("bg_yard", {{"scenes/Yard.json", R"([{"name": "Ground"}])"}});
    ASSERT_TRUE(World::Load("yard"));
    Application::Step();
    EXPECT_TRUE(World::FindByName("Ground"));
    bundle->Unload(true);
    EXPECT_FALSE(World::Load("yard"));
}

TEST_F(Bundles, PackagedFilesAreFoundInAnyLetterCase)
{
    engine::Files::Write(folder.path + "/resources/Tables/List.txt", "packaged");
    engine::Files::Write(folder.path + "/Images/Default.jpg", "");
    EXPECT_EQ(Resources::Load<TextAsset>("tables/LIST")->bytes, "packaged");
    EXPECT_FALSE(Resources::Load<TextAsset>("List")) << "only by the whole path";
    EXPECT_EQ(Resources::PackagedFile("images/default.jpg"), folder.path + "/Images/Default.jpg");
    EXPECT_EQ(Resources::PackagedFile("images/other.jpg"), folder.path + "/images/other.jpg");
    EXPECT_EQ(Resources::PackagedFile("../secret"), "");
}
