#include "app/services/GameDefine.h"
#include "app/settings/LanguageManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "assets/AssetBundleManager.h"
#include "assets/DownloadManager.h"
#include "assets/ResourcesAssetsLoader.h"
#include "assets/Utility.h"
#include "core/ids/account.h"
#include "core/ids/settings.h"
#include "data/model/account/StorageData.h"
#include "data/tables/TableLoader.h"
#include "data/tables/TableReflection.h"
#include "data/tables/items/ItemTable.h"
#include "data/tables/texts/ProhibitedNameTable.h"
#include "economy/currency/CurrencyManager.h"
#include "modes/tutorial/TutorialController.h"
#include "sdk/session/Session.h"
#include "servers/HttpServer.h"
#include "servers/delivery/DeliveryNetwork.h"
#include "tests/support/LoggedProblems.h"
#include "tests/support/WebSession.h"

#include <mutex>

namespace {
const builder::BuiltContent& EncryptedContent()
{
    static const builder::BuiltContent content = builder::BuildContent({.encrypted = true});
    return content;
}

// The tables are encrypted, so that they load only with the keys that the session hands out.
struct FreshInstall : WebSession {
    FreshInstall() : WebSession({.built = &EncryptedContent()})
    {
        for (const auto& [path, bytes] : backend.Content().application)
            Files::Write(folder.path + "/application/" + path, bytes);
    }

    ~FreshInstall() override { Application::Reset(); }

    static void Finish(Routine routine)
    {
        const RoutineHandle running = DownloadManager::Instance()->StartRoutine(std::move(routine));
        StepUntil([&] { return !running.IsRunning(); });
    }

    void Await()
    {
        StepUntil([&] { return std::exchange(hasEnded, false); });
    }

    // Takes the steps of a start in their order, and returns whether the account existed.
    bool Start()
    {
        Application::Start({.content = folder.path + "/application", .data = folder.path + "/data", .headless = true});
        host = phone::StartDesktopHost(backend);
        LanguageManager::SetLanguageType(LocalPrefsManager::GameLanguage());
        TableData::TableReflection::SetTableAlias(TableData::ProhibitedNameTable::Raw(), "en_words");
        Finish(ResourcesAssetsLoader::Init());
        Configure();

        DownloadManager::Instance()->CheckTableUpdates(nullptr, nullptr, nullptr, [this] { hasEnded = true; });
        Await();
        AssetBundleManager::BaseDownloadingURL = DownloadManager::m_szBaseURL + "/" + builder::BundleFolder;
        AssetBundleManager::Initialize();
        Finish(AssetBundleManager::WaitForInitialize());
        AssetBundleManager::Instance()->StartDownload(AssetBundleManager::BundleListType::Full,
                                                      [this] { hasEnded = true; });
        Await();

        SignIn();
        const bool exists = StartSession();
        DownloadManager::Instance()->CheckTableVersion(std::function<void()>([this] { hasEnded = true; }));
        Await();
        Finish(TableLoader::LoadTableHashes());
        LoadAccount(exists);
        Web()->SendCheckTran();

        // Keep-alives start only after a login that the server has accepted.
        const size_t keepAlives = backend.Seen("lobby KEEP_ALIVE").size();
        NetworkManager::ConnectLobbyServer();
        StepUntil([&] {
            Application::Step(0.01);
            return backend.Seen("lobby KEEP_ALIVE").size() > keepAlives;
        });
        Settle();
        return exists;
    }

    size_t Downloads() const
    {
        const auto isList = [](const servers::SeenRequest& seen) {
            return seen.subject.ends_with("android") || seen.subject.ends_with(".manifest");
        };
        auto bundles = backend.Seen("delivery " + builder::BundleFolder + "*");
        std::erase_if(bundles, isList);
        return bundles.size() + backend.Seen("delivery *.dat").size();
    }

    TestFolder folder;
    bool hasEnded = false;
};

TEST_F(FreshInstall, ReachesTheLobbyServerAndComesBackWithoutDownloadsOrSecretsInTheLog)
{
    std::mutex mutex;
    std::string log;
    const auto listening = Log::written.Subscribe([&](LogLevel, const std::string& line) {
        const std::lock_guard lock(mutex);
        log += line + "\n";
    });

    EXPECT_FALSE(Start());
    EXPECT_EQ(MyInfo::Account()->AccountID, "P00001");
    EXPECT_EQ(MyInfo::Account()->Nickname, "Player1");
    EXPECT_EQ(CurrencyManager::Instance()->FM, backend.Web().AccountOf("P00001").money.fm);
    EXPECT_TRUE(TableData::ItemTable::Find(21));
    EXPECT_EQ(MyInfo::ItemInventory()->GetItemCount(21), 1);
    EXPECT_TRUE(TutorialController::m_isCompleted);
    EXPECT_TRUE(backend.Web().IsCertKeyOf("P00001", NetworkManager::szCertKey));
    EXPECT_FALSE(backend.Web().IsCertKeyOf("P00001", "guessed"));
    EXPECT_EQ(LastRequest("session/start")["TableVersion"], backend.Content().version);
    Web()->Send_PlayerStorageSet(PlayerStorageType::ControlSetting_PC, "a private layout");
    Settle();

    const VelquorS::Session& session = *VelquorS::Session::Instance();
    const VelquorS::Cipher cipher = session.GetCipherData(VelquorS::CipherType::AES_128_CBC).value();
    const std::string secrets[] = {
        session.GetGameToken(),
        cipher.secretKey,
        cipher.aesInitialVector,
        Web()->SessionID(),
        NetworkManager::szCertKey,
        "a private layout",
        builder::DataTableKey().encryptionKey,
        backend.cipherSecret,
    };
    const size_t downloads = Downloads();
    EXPECT_GT(downloads, 4u);

    EXPECT_TRUE(Start());
    EXPECT_EQ(Downloads(), downloads);
    EXPECT_EQ(MyInfo::Account()->LoginCount, 2);
    GameData::StorageData stored;
    Web()->Send_PlayerStorageGet(PlayerStorageType::ControlSetting_PC,
                                 {Web(), [&](const auto& data) { stored = data; }});
    Settle();
    EXPECT_EQ(stored.Datas, "a private layout");
    EXPECT_EQ(stored.Version, 2);

    const std::lock_guard lock(mutex);
    EXPECT_FALSE(log.empty());
    for (size_t index = 0; index < std::size(secrets); ++index)
        EXPECT_EQ(log.find(secrets[index]), log.npos) << "secret " << index;
}

struct ServerConfiguration : WebSession {
    void SetUp() override
    {
        StartWithContent();
        host = phone::StartDesktopHost(backend);
    }

    void Serve(const char* changes)
    {
        Json config = Json::parse(backend.Configuration());
        config.merge_patch(Json::parse(changes));
        backend.ServeConfiguration(config.dump());
    }
};

TEST_F(ServerConfiguration, DecidesWhetherTheGameMayStart)
{
    using enum ServerConfig::CheckVersionUp;
    Application::Machine().version = "1.2.3.4";
    const std::pair<const char*, ServerConfig::CheckVersionUp> cases[] = {
        {R"({"minVersion": "1.2.3.9"})", CheckVersion_Done},
        {R"({"newVersion": "1.3"})", CheckVersion_RecommendUp},
        {R"({"minVersion": "1.2.10", "minVersionMessage_en": "Update"})", CheckVersion_ForceUp},
        {R"({"serverCheckYn": "Y", "minVersion": "9"})", CheckVersion_Maintenance},
        {R"({"target": "elsewhere"})", CheckVersion_Maintenance},
        {R"({"target": [1]})", CheckVersion_Maintenance},
    };
    LocalPrefsManager::SetGameLanguage(LanguageManager_eLanguage::en);
    for (const auto& [changes, expected] : cases) {
        Serve(changes);
        EXPECT_EQ(FetchConfiguration().result, expected) << changes;
    }
    EXPECT_EQ(GameDefine::appVersionUpMessage, "Update");
    EXPECT_EQ(backend.Seen("delivery zandolin/config/config_1.2.3_aos.json").size(), std::size(cases));

    backend.On("delivery zandolin/*").Code(404).Code(500).Body("not encrypted");
    backend.ServeConfiguration("{ no JSON");
    LoggedProblems problems;
    for (const auto expected :
         {CheckVersion_NotFoundConfig, CheckVersion_Error, CheckVersion_Error, CheckVersion_Error})
        EXPECT_EQ(FetchConfiguration().result, expected);
    EXPECT_TRUE(std::ranges::any_of(problems.Take(), [](const std::string& line) {
        return line.find("configurationKey") != line.npos;
    })) << "whoever runs servers must learn that the key is wrong";

    const servers::HttpServer network(0, [](const auto&) {
        return servers::HttpServer::Reply{.status = 403, .headers = {{"status", "404 Not Found"}}};
    });
    ProgramSettings::Current().configurationHost = network.Address();
    EXPECT_EQ(FetchConfiguration().result, CheckVersion_NotFoundConfig);
}

TEST_F(ServerConfiguration, AppliesTheEntry)
{
    Serve(R"({"dev": {"cdnServer": "http://127.0.0.1", "tableDataServer": "http://127.0.0.1/t/", "eula": null,
                      "useTutorial": null, "useWalletCountry": ["kr", "Jp"], "PopupStoreMaxCount": "many",
                      "tcpServer_multi": null, "tcpServer": "127.0.0.1", "tcpPort": "77", "cdnVersion": 5,
                      "quilvexWebServer": null}})");
    Configure();
    EXPECT_EQ(DownloadManager::m_szBaseURL, "http://127.0.0.1");
    EXPECT_EQ(DownloadManager::m_TableURL, "http://127.0.0.1/t");
    EXPECT_FALSE(GameDefine::useEULA);
    EXPECT_TRUE(GameDefine::useTutorial);
    EXPECT_EQ(GameDefine::useWalletCountry, (std::vector<std::string>{"KR", "JP"}));
    EXPECT_EQ(GameDefine::PopupStoreMaxCount, 75000);
    EXPECT_EQ(NetworkManager::nServerPort, 77);
    EXPECT_EQ(Web()->GetUrl("a", /*useQuilvex=*/true), backend.Web().Address() + "/a");
    EXPECT_TRUE(LocalPrefsManager::ShowBundleSizePopup());

    LocalPrefsManager::SetShowBundleSizePopup(false);
    Configure();
    EXPECT_FALSE(LocalPrefsManager::ShowBundleSizePopup());
}

TEST_F(ServerConfiguration, AnEmptyListOfRegionsLeavesTheOneLobbyServer)
{
    int32_t port = 80;
    for (const Json& regions : {Json(), Json::array()}) {
        const Json entry = {{"tcpServer_multi", regions}, {"tcpServer", "127.0.0.1"}, {"tcpPort", ++port}};
        ServerConfig::ParseConfigServerInfo(&entry);
        EXPECT_EQ(NetworkManager::nServerPort, port) << regions.dump();
    }
}

TEST_F(ServerConfiguration, AWebAddressGetsASlashUnlessItEndsInAQuery)
{
    for (const auto& [base, expected] : {std::pair("http://h/api", "http://h/api/a/b"),
                                         {"http://h/api/", "http://h/api/a/b"},
                                         {"http://h/api/?call=", "http://h/api/?call=a/b"}}) {
        Web()->SetBaseUrl(base, "");
        EXPECT_EQ(Web()->GetUrl("a/b", /*useQuilvex=*/false), expected);
    }
}

TEST(LocalServers, SayWhatKeepsThemFromStarting)
{
    const TestFolder folder;
    const std::string accounts = folder.path + "/accounts.json";
    Files::Write(accounts, "");
    const std::pair<servers::BackendOptions, std::string> cases[] = {
        {{.built = &TestContent(), .accountsFile = accounts}, accounts},
        {{.content = {.folder = folder.path + "/nowhere"}}, "./run"},
    };
    for (const auto& [options, hint] : cases) {
        try {
            const servers::Backend backend(options);
            ADD_FAILURE() << hint;
        } catch (const std::exception& error) {
            EXPECT_NE(std::string(error.what()).find(hint), std::string::npos) << error.what();
        }
    }
}
} // namespace
