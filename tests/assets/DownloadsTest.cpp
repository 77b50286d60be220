#include "app/settings/LanguageManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleDownloader.h"
#include "assets/AssetBundleManager.h"
#include "assets/BundleLists.h"
#include "assets/DownloadManager.h"
#include "assets/LoadingTipTextureLoader.h"
#include "assets/ResourcesAssetsLoader.h"
#include "assets/TableUpdateManager.h"
#include "assets/Utility.h"
#include "assets/ZipReader.h"
#include "builder/content/Zip.h"
#include "core/ids/views.h"
#include "core/io/BinaryUtil.h"
#include "engine/graphics/Texture.h"
#include "net/Controller_NetworkError.h"
#include "net/UIPopup_NetworkError_canvas.h"
#include "servers/Backend.h"
#include "servers/delivery/DeliveryNetwork.h"
#include "tests/support/InstalledContent.h"

#include <mutex>
#include <random>
#include <thread>

#include <gtest/gtest.h>

namespace {
// A client whose interface is up, but whose storage lacks all tables and all bundles except the built-in ones.
struct Downloads : testing::Test {
    Downloads()
    {
        StartWithInterface();
        AssetBundles::Utility::ClearTableDownloads(/*resetVersion=*/true);
        DownloadManager::m_TableURL = DownloadManager::m_szBaseURL = backend.Delivery().Address();
    }

    // The frames are so short that no time-out of the client runs out on a slow machine.
    static void StepUntil(const std::function<bool()>& isDone)
    {
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!isDone()) {
            if (std::chrono::steady_clock::now() > deadline)
                throw std::runtime_error("the wait does not end");
            Application::Step(1e-6);
            std::this_thread::yield();
        }
    }

    static void Finish(Routine routine)
    {
        const RoutineHandle running = DownloadManager::Instance()->StartRoutine(std::move(routine));
        StepUntil([&] { return !running.IsRunning(); });
    }

    // These two return false when the error popup has opened instead.
    bool Wait()
    {
        StepUntil([&] { return hasEnded || Controller_NetworkError::IsOpenUI(); });
        return std::exchange(hasEnded, false);
    }

    bool UpdateTables()
    {
        DownloadManager::Instance()->CheckTableUpdates(nullptr, nullptr, nullptr, [this] { hasEnded = true; });
        return Wait();
    }

    bool Retry()
    {
        Controller_NetworkError::GetUI()->OnClickOK();
        return Wait();
    }

    // Reads the local lists from the disk, and fetches the remote ones, as a start of the program does.
    void StartManager()
    {
        AssetBundleManager::PurgeManager();
        RunToEnd(ResourcesAssetsLoader::Init());
        AssetBundleManager::BaseDownloadingURL = backend.Delivery().Address() + "/" + builder::BundleFolder;
        AssetBundleManager::Initialize();
        Finish(AssetBundleManager::WaitForInitialize());
    }

    bool DownloadBundles()
    {
        AssetBundleManager::Instance()->StartDownload(AssetBundleManager::BundleListType::Full,
                                                      [this] { hasEnded = true; });
        Application::Step();
        return Wait();
    }

    // Serves a new version of the packed bundle "prefabs_wall", and returns its bytes.
    std::string ChangeBundle()
    {
        const std::string bytes = builder::Zip({{"Prefabs/Wall/MovingWall.json", "{}"}}, builder::Packing::Stored);
        const std::string list = builder::BundleFolder + "bundle.manifest";
        backend.Delivery().Put(builder::BundleFolder + "prefabs_wall", bytes);
        backend.Delivery().Put(list, fmt::format("{}\nprefabs_wall:{}:{}\n", TestContent().delivery.at(list),
                                                 Ombrine::BinaryUtil::GetMd5(bytes), bytes.size()));
        return bytes;
    }

    // The same for a bundle that the manifest lists by itself, so that the download at the start fetches it.
    std::string ChangeListedBundle()
    {
        const std::string manifest = builder::BundleFolder + "android";
        builder::FileMap files = builder::Unzip(TestContent().delivery.at(manifest));
        std::string& list = files.at("AssetBundleManifest.json");
        list.insert(1, R"("prefabs_wall": [], )");
        backend.Delivery().Put(manifest, builder::Zip(files, builder::Packing::Stored));
        return ChangeBundle();
    }

    size_t Fetched(const std::string& pattern) const { return backend.Seen("delivery " + pattern).size(); }

    static std::string Stored(std::string_view bundle)
    {
        std::string bytes;
        Files::Read(AssetBundleManager::GetAssetBundleFile(bundle), bytes);
        return bytes;
    }

    servers::Backend backend{{.built = &TestContent()}};
    bool hasEnded = false;
};

TEST_F(Downloads, TablePacksComeOnlyWhenChangedOrDamaged)
{
    ASSERT_TRUE(UpdateTables());
    EXPECT_EQ(Fetched("*.dat"), 3u);
    EXPECT_EQ(DownloadManager::m_nTableVersion, TestContent().version);
    EXPECT_EQ(LanguageManager::LanguageVersion(), TestContent().version);

    ASSERT_TRUE(UpdateTables());
    EXPECT_EQ(Fetched("*.dat"), 3u);

    Files::Delete(DownloadManager::GetTablePath() + "skilltable.bin");
    ASSERT_TRUE(UpdateTables());
    EXPECT_EQ(Fetched("*.dat"), 4u);
    EXPECT_TRUE(Files::Exists(DownloadManager::GetTablePath() + "skilltable.bin"));

    backend.Delivery().Put("common/table/version.vyr", R"({"table": 1, "lang_global": 1, "prohibited": 1})");
    ASSERT_TRUE(UpdateTables());
    EXPECT_EQ(Fetched("*.dat"), 7u);
}

TEST_F(Downloads, AFailedTablePackIsRetriedByThePlayer)
{
    backend.On("delivery */table.dat").Cut().Code(500).Cut();
    backend.On("delivery */lang_en.dat").Code(503);
    ASSERT_FALSE(UpdateTables());
    EXPECT_EQ(Fetched("*/table.dat"), 3u);
    ASSERT_FALSE(Retry());
    EXPECT_TRUE(Retry());
}

TEST_F(Downloads, BadTableFilesEndInTheErrorPopup)
{
    const std::pair<const char*, std::string> cases[] = {
        {"version.vyr", "[1]"},
        {"table.dat", "no archive"},
        {"table.dat", builder::Zip({{"../escaped.bin", "x"}}, builder::Packing::Stored)},
    };
    for (const auto& [file, bytes] : cases) {
        backend.On(std::string("delivery */") + file).Body(bytes);
        EXPECT_FALSE(UpdateTables()) << file;
        Controller_NetworkError::CloseForcely();
    }
    EXPECT_FALSE(Files::Exists(Application::DataFolder() + "/table/escaped.bin"));
}

TEST_F(Downloads, AFreshInstallFetchesPacksAndLaterWhatChangedAtItsFirstUse)
{
    AssetBundleManager::RemoveAllBundles();
    StartManager();
    ASSERT_TRUE(DownloadBundles());
    EXPECT_EQ(Fetched("*/prefabs_*"), 0u);
    for (const auto& [path, bytes] : TestContent().delivery) {
        if (path.starts_with(builder::BundleFolder) && !path.ends_with(".zip") && !path.ends_with(".manifest")) {
            EXPECT_TRUE(Stored(path.substr(builder::BundleFolder.size())) == bytes) << path;
        }
    }
    for (const char* pack : {"ui.zip", "sounds.zip", "game.zip"})
        EXPECT_EQ(Stored(pack), "") << pack;

    const std::string changed = ChangeBundle();
    StartManager();
    EXPECT_EQ(AssetBundleManager::GetNeededDownloadSize(AssetBundleManager::BundleListType::Full), 0);
    const size_t before = Fetched("*");
    Finish(AssetBundleManager::Instance()->ResourceLoad("Prefabs/Wall/MovingWall"));
    EXPECT_EQ(Fetched("*"), before + 1);
    EXPECT_EQ(Stored("prefabs_wall"), changed);
    EXPECT_TRUE(AssetBundleManager::Instance()->GetAsset("Prefabs/Wall/MovingWall"));
}

// The game goes on until the player confirms the restart, and may fetch a bundle meanwhile.
TEST_F(Downloads, ClearedBundlesAreOfferedForDownloadAgain)
{
    constexpr auto Full = AssetBundleManager::BundleListType::Full;
    StartManager();
    ASSERT_TRUE(DownloadBundles());
    AssetBundleManager::RemoveAllBundles();
    Finish(AssetBundleManager::Instance()->ResourceLoad("Prefabs/Wall/MovingWall"));
    Application::Step();
    StartManager();
    EXPECT_GT(AssetBundleManager::GetNeededDownloadSize(Full), 0);
}

TEST_F(Downloads, AWrongOrCutBundleIsNeverKept)
{
    const std::string changed = ChangeListedBundle();
    StartManager();
    backend.On("delivery */prefabs_wall").Cut().Body(std::string(changed.size(), 'x')).Cut();
    ASSERT_FALSE(DownloadBundles());
    EXPECT_EQ(Fetched("*/prefabs_wall"), 3u);
    EXPECT_EQ(Stored("prefabs_wall"), "");
    ASSERT_TRUE(Retry());
    EXPECT_EQ(Stored("prefabs_wall"), changed);
}

TEST_F(Downloads, ABundleThatFailedBeforeItArrivedLoadsItsAssets)
{
    for (const int32_t failures : {1, 3}) {
        SCOPED_TRACE(failures);
        AssetBundleManager::RemoveBundles("*");
        ChangeBundle();
        StartManager();
        for (int32_t attempt = 0; attempt < failures; ++attempt)
            backend.On("delivery */prefabs_wall").Cut();
        SceneObject* wall = nullptr;
        const auto take = [&](SceneObject* loaded) {
            wall = loaded;
            hasEnded = true;
        };
        AssetBundleManager::Instance()->ResourceLoadWithCallback<SceneObject>("Prefabs/Wall/MovingWall", take);
        if (!Wait()) {
            EXPECT_EQ(failures, 3);
            ASSERT_TRUE(Retry());
        }
        EXPECT_TRUE(wall);
    }
}

TEST_F(Downloads, AQuestionThatAnotherPopupHasDisplacedIsAskedAgain)
{
    const std::string changed = ChangeListedBundle();
    StartManager();
    backend.On("delivery */prefabs_wall").Cut().Cut().Cut();
    ASSERT_FALSE(DownloadBundles());

    // The second button of the real-time servers' question drops all retries, and goes on with the game.
    Controller_NetworkError::CloseForcely();
    Controller_NetworkError::OnErrorMultiPlayResponseFail(Controller_NetworkError::DetailReason::NoResponse, "", {},
                                                          [] {});
    StepUntil(Controller_NetworkError::IsOpenUI);
    Controller_NetworkError::GetUI()->OnClickCancel();
    EXPECT_FALSE(Controller_NetworkError::IsOpenUI());

    StepUntil(Controller_NetworkError::IsOpenUI);
    ASSERT_TRUE(Retry());
    EXPECT_EQ(Stored("prefabs_wall"), changed);
}

TEST_F(Downloads, OnlyTheSnapshotListsMayBeMissingWithoutAWarning)
{
    std::mutex mutex;
    std::vector<std::string> warnings;
    const auto listening = Log::written.Subscribe([&](LogLevel level, const std::string& line) {
        const std::lock_guard lock(mutex);
        if (level >= LogLevel::Warning)
            warnings.push_back(line);
    });
    const auto take = [&] {
        const std::lock_guard lock(mutex);
        return std::exchange(warnings, {});
    };
    StartManager();
    EXPECT_EQ(Fetched("*snapshot*"), 4u);
    EXPECT_EQ(take(), std::vector<std::string>());

    backend.On("delivery */version.vyr").Code(404);
    UpdateTables();
    EXPECT_EQ(take().size(), 1u);
}

TEST_F(Downloads, ASilentServerIsAskedAgain)
{
    const std::string changed = ChangeListedBundle();
    StartManager();
    backend.On("delivery */prefabs_wall").Never();
    AssetBundleManager::Instance()->StartDownload(AssetBundleManager::BundleListType::Full, [&] { hasEnded = true; });
    StepUntil([&] { return Fetched("*/prefabs_wall") == 1; });
    Application::Step(61);
    ASSERT_TRUE(Wait());
    EXPECT_EQ(Stored("prefabs_wall"), changed);
}

// A player may start the program twice, on the same data.
TEST_F(Downloads, TwoClientsCanFetchTheSameFileAtOnce)
{
    const std::string pack = builder::BundleFolder + "sounds.zip";
    const std::string url = backend.Delivery().Address() + "/" + pack;
    AssetBundleDownloader first(url, AssetBundleManager::GetAssetBundlePath("sounds.zip"), 10'000);
    AssetBundleDownloader second(url, first.Path, 10'000);
    first.DownloadAsync();
    second.DownloadAsync();
    StepUntil([&] { return first.IsDone() && second.IsDone(); });
    EXPECT_EQ(first.LastErrorMessage + second.LastErrorMessage, "");
    EXPECT_TRUE(Stored("sounds.zip") == TestContent().delivery.at(pack));
}

TEST_F(Downloads, AStorageErrorShowsTheSystemMessage)
{
    ChangeListedBundle();
    StartManager();
    const std::string wall = AssetBundleManager::GetAssetBundleFile("prefabs_wall");
    Files::Delete(wall);
    Files::Write(wall + "/in the way", "");
    AssetBundleManager::Instance()->StartDownload(AssetBundleManager::BundleListType::Full, {});
    StepUntil([] { return UIManager::Instance->IsOpenUI(eUIType::P_SystemPopup); });
    EXPECT_FALSE(Controller_NetworkError::IsOpenUI());
}

// One flipped bit leaves the size and most assets as they were.
TEST_F(Downloads, ADamagedBundleIsFetchedAgainBeforeItIsUsed)
{
    ChangeBundle();
    StartManager();
    const auto load = [&] {
        AssetBundleManager::Instance()->ResourceLoadWithCallback<SceneObject>("Prefabs/Wall/MovingWall",
                                                                              [&](SceneObject*) { hasEnded = true; });
        return Wait();
    };
    ASSERT_TRUE(load());
    const std::string whole = Stored("prefabs_wall");
    std::string damaged = whole;
    damaged[40] ^= 1;
    Files::Write(AssetBundleManager::GetAssetBundleFile("prefabs_wall"), damaged);

    StartManager();
    ASSERT_TRUE(load());
    EXPECT_EQ(Stored("prefabs_wall"), whole);
    EXPECT_EQ(Fetched("*/prefabs_wall"), 2u);
}

TEST_F(Downloads, APackThatWasNeverUnpackedIsFinishedAtTheNextStart)
{
    Files::Write(AssetBundleManager::GetAssetBundleFile("ui.zip"),
                 builder::Zip({{"../escaped", "x"}, {"late", "bytes"}}, builder::Packing::Deflated));
    StartManager();
    EXPECT_TRUE(AssetBundleManager::HasOrphanPacks());
    ASSERT_TRUE(DownloadBundles());
    EXPECT_FALSE(AssetBundleManager::HasOrphanPacks());
    EXPECT_EQ(Stored("late"), "bytes");
    EXPECT_TRUE(AssetBundleManager::VerifyLocalBundle("late"));
    EXPECT_EQ(Stored("../escaped"), "");
}

// The program notes a pack's bundles only once the whole pack is unpacked.
TEST_F(Downloads, AKilledUnpackingLeavesNoBundleToBeFetchedAgain)
{
    AssetBundleManager::RemoveAllBundles();
    StartManager();
    ASSERT_TRUE(DownloadBundles());
    const std::string pack = TestContent().delivery.at(builder::BundleFolder + "game.zip");
    Files::Write(AssetBundleManager::GetAssetBundleFile("game.zip"), pack);
    std::string file;
    Files::Read(AssetBundleManager::GetAssetBundleInfoPath(), file);
    LocalBundleList notes;
    ASSERT_TRUE(notes.Read(file));
    for (const auto& [bundle, bytes] : builder::Unzip(pack))
        notes.hashes.erase(bundle);
    Files::Write(AssetBundleManager::GetAssetBundleInfoPath(), notes.Write());

    StartManager();
    ASSERT_TRUE(DownloadBundles());
    const size_t before = Fetched("*");
    Finish(AssetBundleManager::Instance()->ResourceLoad("Prefabs/Wall/MovingWall"));
    EXPECT_EQ(Fetched("*"), before);
    EXPECT_TRUE(AssetBundleManager::Instance()->GetAsset("Prefabs/Wall/MovingWall"));
}

// The program ends without destroying the downloader.
TEST_F(Downloads, AnUnpackingStopsWithTheProgram)
{
    Files::Write(AssetBundleManager::GetAssetBundleFile("game.zip"),
                 TestContent().delivery.at(builder::BundleFolder + "game.zip"));
    AssetBundleDownloader downloader("", AssetBundleManager::GetAssetBundlePath("game.zip"), 10'000);
    downloader.UnpackMode = true;
    downloader.UnpackAsync(/*lowPriority=*/false);
    StepUntil([&] { return downloader.ZipEntryProcessed() > 0; });
    Application::quitting.Raise();
    EXPECT_EQ(downloader.ZipEntryProcessed(), 0) << "the thread is gone";
}

TEST_F(Downloads, PicturesAreSharedAndThenAskedForByDate)
{
    backend.Delivery().Put("banner.png", Texture::Create(4, 2)->EncodePng());
    const auto loader = DownloadManager::GetLoadingTipLoader(/*isBanner=*/true, /*usingUniqueURL=*/true);
    const auto load = [&] {
        LoadingTipTextureLoader::DisposeCacheAll(/*abortLoads=*/true, /*clearChecked=*/true);
        DownloadManager::Instance()->StartRoutine(loader->LoadTexture("banner.png", "banner.png"));
        Finish(loader->LoadTexture("banner.png", "banner.png"));
        return loader->GetTexture("banner.png", "banner.png");
    };
    ASSERT_TRUE(load());
    ASSERT_TRUE(load());
    ASSERT_EQ(Fetched("banner.png"), 2u);
    EXPECT_NE(backend.Seen("delivery banner.png")[1].body, "");

    const std::string folder = LoadingTipTextureLoader::Folder();
    Files::Write(folder + Files::List(folder).at(0), "damaged");
    ASSERT_TRUE(load());
    EXPECT_EQ(Fetched("banner.png"), 4u);

    backend.On("delivery banner.png").Body("no picture");
    EXPECT_FALSE(load());
}

// The checksum keeps a damaged entry from passing as the original.
TEST(DownloadedBytes, MutationsAreRefusedOrHarmless)
{
    const char* seed = std::getenv("FUZZ_SEED");
    std::mt19937 dice(seed ? std::atoi(seed) : 1);
    const auto mutated = [&](std::string bytes) {
        bytes[dice() % bytes.size()] = static_cast<char>(dice());
        return dice() % 4 ? bytes : bytes.substr(0, dice() % bytes.size());
    };
    const std::string content = "rows and rows and rows and rows";
    const std::string archive = builder::Zip({{"table.bin", content}}, builder::Packing::Deflated);
    for (int32_t round = 0; round < 2000; ++round) {
        EXPECT_NO_THROW(TableUpdateManager::ParseVersions(mutated(R"({"table": 12, "lang_global": "3"})")));
        const std::string bytes = mutated(archive);
        ZipReader reader = ZipReader::OpenBytes(bytes);
        for (int32_t entry = 0; entry < reader.Count(); ++entry)
            EXPECT_EQ(reader.Read(entry).value_or(content), content);
    }
    for (size_t place = 0; place < archive.size(); ++place) {
        for (const char value : {'\0', '\1', '\x7F', '\xFF'}) {
            std::string bytes = archive;
            bytes[place] = value;
            ZipReader reader = ZipReader::OpenBytes(bytes);
            for (int32_t entry = 0; entry < reader.Count(); ++entry)
                EXPECT_EQ(reader.Read(entry).value_or(content), content) << place;
        }
    }
}
} // namespace
