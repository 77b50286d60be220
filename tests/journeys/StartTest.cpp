#include "app/settings/OptionManager.h"
#include "assets/AssetBundleManager.h"
#include "assets/DownloadManager.h"
#include "core/ids/goods.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/ids/views.h"
#include "core/io/PathUtil.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/inventory/ItemInventory.h"
#include "engine/system/Settings.h"
#include "platform/LocalPushManager.h"
#include "servers/web/Trade.h"
#include "startup/UIView_Title.h"
#include "tests/support/Journey.h"

namespace {
struct Start : Journey {
    // Counts the requests for packs and bundles. Their lists are fetched at every start.
    size_t Downloads() const
    {
        return std::ranges::count_if(backend.Seen("delivery *"), [](const servers::SeenRequest& seen) {
            const std::string& path = seen.subject;
            const bool isList = path.ends_with("/android") || path.find('.') != path.npos;
            return path.ends_with(".dat") || path.ends_with(".zip") || !isList;
        });
    }

    static void Reconfigure(servers::Backend& backend, const char* changes)
    {
        Json configuration = Json::parse(backend.Configuration());
        configuration.merge_patch(Json::parse(changes));
        backend.ServeConfiguration(configuration.dump());
    }
};

TEST_F(Start, AFreshInstallDownloadsOnceAndTheSecondStartNeedsOnlyTheTap)
{
    backend.On("host *show").Hold();
    backend.On("delivery *ui.zip").Hold();
    Launch(Install::Fresh);
    WaitUntil("the terms", [&] { return !backend.Seen("host *show").empty(); });
    Wait(0.2);
    Picture("PatchScene");
    EXPECT_EQ(Downloads(), 0u) << "nothing is fetched before the terms are accepted";
    backend.Release();

    Tap("P_CheckDownloadBundle/m_btnOK");
    WaitUntil("the pack", [&] { return !backend.Seen("delivery *ui.zip").empty(); });
    WaitFor(eUIType::V_DownloadCDN_canvas);
    backend.Release();
    bots::PlayToTitle(*this);
    EXPECT_TRUE(Sees("1.0.0 (ASTC)\nGooglePlay\ndev"));
    bots::EnterLobby(*this);
    Settle();
    EXPECT_EQ(MyInfo::Account()->Nickname, "Player1");

    const size_t downloads = Downloads();
    EXPECT_GT(downloads, 4u);
    Relaunch();
    WaitUntil("the title", [] {
        EXPECT_FALSE(Sees("Network error")) << "not even for one frame";
        return bots::IsAtTitle();
    });
    bots::EnterLobby(*this);
    EXPECT_EQ(Downloads(), downloads);
    EXPECT_EQ(MyInfo::Account()->AccountID, "P00001");
    EXPECT_EQ(backend.Seen("web session/create").size(), 1u);
}

TEST_F(Start, ALostConnectionAndADamagedPackDelayTheFirstStart)
{
    backend.On("delivery *game.zip").Cut().Body("damaged").Cut();
    backend.On("delivery *ui.zip").Cut();
    Launch(Install::Fresh);
    Tap("P_CheckDownloadBundle/m_btnOK");
    WaitForText("Network error", 20);
    Tap("m_buttonOK");
    bots::PlayToTitle(*this);
    bots::EnterLobby(*this);
}

// Whoever runs a server may have copied the English files only.
TEST_F(Start, AServerWithoutTheSystemsLanguageIsPlayedInEnglish)
{
    Launch(Install::Fresh);
    Application::Machine().language = 22; // Japanese
    backend.On("delivery common/table/lang_ja.dat").Code(404);
    bots::PlayToTitle(*this);
    bots::EnterLobby(*this);
    EXPECT_TRUE(Sees("FIGHT!"));
}

TEST_F(Start, AnInterruptedUnpackingIsFinishedAtTheNextStart)
{
    StartAtTitle();
    const std::string wall = AssetBundleManager::GetAssetBundleFile("prefabs_wall");
    Files::Delete(wall);
    Files::Write(AssetBundleManager::GetAssetBundleFile("game.zip"),
                 TestContent().delivery.at(builder::BundleFolder + "game.zip"));
    const size_t downloads = Downloads();
    Relaunch();
    bots::PlayToTitle(*this);
    EXPECT_TRUE(Files::Exists(wall));
    EXPECT_EQ(Downloads(), downloads);
}

TEST_F(Start, RefusedTermsAreOfferedAgainAndARefusedDownloadRestarts)
{
    backend.On("host *show").Code(-1);
    Launch(Install::Fresh);
    WaitForText("terms");
    EXPECT_FALSE(LocalPrefsManager::AgreedTermsOfService());
    Tap("m_buttonOK");
    Tap("P_CheckDownloadBundle/m_btnCancel");
    ReturnToLobby();
}

TEST_F(Start, ARecommendedUpdateCanBePutOff)
{
    Reconfigure(backend, R"({"newVersion": "1.1"})");
    Launch();
    Tap("m_objForceUpdateBtn");
    Picture("UpdateNotice");
    Tap("m_objUpdateLaterBtn");
    bots::PlayToTitle(*this);
}

TEST_F(Start, ATapThatComesEarlyCounts)
{
    backend.On("web session/start").Hold();
    Launch();
    WaitUntil("the session's request", [&] { return !backend.Seen("web session/start").empty(); });
    World::Find<UIView_Title>()->OnClickPage();
    backend.Release();
    WaitFor(SceneType::Lobby);
}

TEST_F(Start, ARefusedProfileLeadsBackToTheTapAndASilentLobbyServerDoesNotStopThePlayer)
{
    StartInLobby();
    Relaunch();
    bots::PlayToTitle(*this);
    backend.On("web player/profile").Code(777);
    Tap("V_Title_canvas/m_btnPage");
    Tap("P_SystemPopup/m_objOkBtn");
    EXPECT_TRUE(bots::IsAtTitle());

    // A code with a message of its own leads back to the title too.
    backend.On("web player/profile").Code(1106);
    Tap("V_Title_canvas/m_btnPage");
    Settle();
    EXPECT_TRUE(bots::IsAtTitle());

    backend.On("lobby LOGIN").Hold();
    bots::EnterLobby(*this);
    backend.Release();
    Wait(0.5);
    EXPECT_EQ(SceneManager::ScenePath(), "4");
}

// Only the contents are wrong, so the size gives nothing away.
TEST_F(Start, ADamagedTableIsFetchedAgainAndTheAccountStays)
{
    StartInLobby();
    const std::string file = DownloadManager::GetTablePath() + "charactertable.bin";
    std::string bytes;
    Files::Read(file, bytes);
    bytes[bytes.size() / 2] ^= 1;
    Files::Write(file, bytes);

    Relaunch();
    WaitForText("could not be loaded", 20);
    Tap("m_buttonOK");
    ReturnToLobby();
    EXPECT_EQ(MyInfo::Account()->AccountID, "P00001");
    EXPECT_EQ(backend.Seen("web session/create").size(), 1u);
    EXPECT_FALSE(MyInfo::CharacterCardManager()->characterCardList().empty());
}

// A file that can't be written stands for the full disk.
TEST_F(Start, AFullDiskIsExplainedAtLaterStartsToo)
{
    const auto blockManifest = [] {
        const std::string manifest = AssetBundleManager::GetAssetBundleFile("android");
        Files::Delete(manifest);
        Files::Write(manifest + "/in the way", "");
        return manifest;
    };
    const auto blockTables = [] {
        const std::string tables = PathUtil::GetStorageFilePath("table");
        Files::Delete(tables);
        Files::Write(tables, "in the way");
        return tables;
    };
    StartInLobby();
    for (const std::function<std::string()>& block : {std::function(blockManifest), std::function(blockTables)}) {
        const std::string blocked = block();
        Relaunch();
        WaitForText("not enough free space", 20);
        Wait(0.4);
        EXPECT_FALSE(Sees("Network error"));
        Picture("FullDisk");
        TakeErrors();
        Files::Delete(blocked);
    }
}

TEST_F(Start, AnotherPlayerFindsNothingOfTheFirstOneAfterAKick)
{
    StartInLobby([](servers::Call& call) {
        call.account.nickname = "First";
        call.account.exp = 150;
        servers::Give(call, CurrencyType::FM, 777);
        servers::Give(call, GoodsType::Item, 100, 5);
    });
    ASSERT_EQ(MyInfo::ItemInventory()->GetItemCount(100), 5);
    LocalPrefsManager::SetAchievementGroupPinData(7);
    OptionManager::Instance()->SetValue(SettingType::BGM, 0.1f);
    const std::string firstKey = NetworkManager::szCertKey;
    const size_t downloads = Downloads();

    SceneManager::KickUser(/*kickImmediately=*/true, /*kickedAllUser=*/false);
    SceneManager::ResetSession();
    Tap("P_SystemPopup/m_objOkBtn");
    ReturnToLobby();

    EXPECT_EQ(MyInfo::Account()->AccountID, "P00002");
    EXPECT_EQ(MyInfo::Account()->Nickname, "Player2");
    EXPECT_EQ(MyInfo::Account()->Exp, 0);
    EXPECT_EQ(CurrencyManager::Instance()->FM, 1'000'000);
    EXPECT_EQ(MyInfo::ItemInventory()->GetItemCount(100), 0);
    EXPECT_NE(LocalPrefsManager::GetAchievementGroupPinData(), 7);
    EXPECT_EQ(OptionManager::Instance()->GetValue(SettingType::BGM), OptionManager::GetDefaultValue(SettingType::BGM));
    EXPECT_NE(NetworkManager::szCertKey, firstKey);
    EXPECT_FALSE(Sees("First"));
    EXPECT_EQ(Downloads(), downloads);
}

TEST_F(Start, RestartsLeaveNoObjectsBehind)
{
    StartInLobby();
    std::vector<size_t> objects;
    for (int32_t restart = 0; restart < 4; ++restart) {
        const Ref<Bundle> bundle = AssetBundleManager::Instance()->GetLoadedAssetBundle("android")->m_AssetBundle;
        ASSERT_TRUE(bundle);
        SceneManager::RestartGame();
        ReturnToLobby();
        Wait(1);
        EXPECT_FALSE(bundle) << "the old session's bundles are closed";
        objects.push_back(World::FindAll<Transform>(Which::All).size());
    }
    EXPECT_EQ(objects.back(), objects[1]);
}

TEST_F(Start, ANotificationIsPendingOnlyWhileActionPointsAreMissing)
{
    StartInLobby();
    for (const SettingType option : {SettingType::GamePush, SettingType::NightPush, SettingType::APRecoverPush})
        OptionManager::Instance()->SetValue(option, 1);
    LocalPushManager::Instance()->RegistApRecoveryPush();
    const auto isPending = [] { return Settings::Has("PushKey_APRecoverPush"); };
    EXPECT_FALSE(isPending());
    CurrencyManager::Instance()->SetActionPoint(99, 100, backend.Now() + 600'000);
    EXPECT_TRUE(isPending());
    CurrencyManager::Instance()->SetActionPoint(100, 100, backend.Now() + 600'000);
    EXPECT_FALSE(isPending());
}

struct Obstacle {
    const char* name;
    void (*raise)(servers::Backend&);

    // What the player reads, and the button that leads on. Without a button the back key does.
    const char* message;
    const char* button;

    bool restarts = true;
};

void PrintTo(const Obstacle& obstacle, std::ostream* out)
{
    *out << obstacle.name;
}

struct StartObstacle : Start, testing::WithParamInterface<Obstacle> {};

// The player is told, and reaches the lobby once the obstacle is gone.
TEST_P(StartObstacle, IsExplainedAndHasAWayOut)
{
    const Obstacle& obstacle = GetParam();
    obstacle.raise(backend);
    Launch();
    WaitForText(obstacle.message, 20);
    Wait(0.4);
    Picture(obstacle.name);
    EXPECT_FALSE(bots::IsAtTitle());
    EXPECT_FALSE(obstacle.name == std::string_view("UnreadableConfiguration") && Sees("Back to title"))
        << "there is no title yet";
    TakeErrors();

    backend.ServeConfiguration(backend.Configuration());
    if (obstacle.button)
        Tap(obstacle.button);
    else
        Back();
    bots::PlayToTitle(*this);
    bots::EnterLobby(*this);
    EXPECT_EQ(backend.Seen("delivery zandolin/*").size(), obstacle.restarts ? 2u : 1u);
}

const Obstacle Obstacles[] = {
    {"NoConfiguration", [](servers::Backend& backend) { backend.On("delivery zandolin/*").Code(404); },
     "Please update"},
    {"UnreadableConfiguration", [](servers::Backend& backend) { backend.On("delivery zandolin/*").Body("noise"); },
     "can't be reached", "m_buttonOK"},
    {"NoTarget", [](servers::Backend& backend) { Start::Reconfigure(backend, R"({"target": null})"); },
     "under maintenance", "m_btnRestart"},
    {"Maintenance",
     [](servers::Backend& backend) {
         Start::Reconfigure(backend, R"({"serverCheckYn": "y", "serverMessage_en": "Back at noon"})");
     },
     "Back at noon"},
    {"TooOld", [](servers::Backend& backend) { Start::Reconfigure(backend, R"({"minVersion": "2"})"); },
     "Please update", "m_btnClose"},
    {"EmptyBundleList", [](servers::Backend& backend) { backend.On("delivery *bundle.manifest").Body(""); },
     "The download failed", "m_buttonOK"},
    {"AccountBlocked", [](servers::Backend& backend) { backend.On("web session/start").Code(-152); }, "suspended",
     "m_objCancelBtn"},
    {"ServiceClosed", [](servers::Backend& backend) { backend.On("web session/start").Code(1600); },
     "under maintenance"},
    {"AccountWithdrawn", [](servers::Backend& backend) { backend.On("web session/start").Code(140104); },
     "will restart", "m_objOkBtn"},
    {"SessionMaintenance", [](servers::Backend& backend) { backend.On("web session/start").Code(-150); },
     "under maintenance", "m_objOkBtn"},
    {"SecondLogin", [](servers::Backend& backend) { backend.On("web session/start").Code(1610); }, "no longer valid",
     "m_objOkBtn"},
    {"FailedSession", [](servers::Backend& backend) { backend.On("web session/start").Code(-50); }, "request failed",
     "m_objOkBtn"},
    {"UnknownRefusal", [](servers::Backend& backend) { backend.On("web session/start").Code(777); }, "777",
     "m_objOkBtn"},
    {"RefusalInTextsToCome", [](servers::Backend& backend) { backend.On("web session/start").Code(10086); }, "10086",
     "m_objOkBtn"},
    {"NoTableList", [](servers::Backend& backend) { backend.On("delivery */table.vyr").Code(404); }, "does not answer",
     "m_buttonOK"},
    {"SilentSignIn", [](servers::Backend& backend) { backend.On("host signIn").Never(); }, "sign-in service",
     "m_buttonOK", false},
};

INSTANTIATE_TEST_SUITE_P(, StartObstacle, testing::ValuesIn(Obstacles), testing::PrintToStringParamName());
} // namespace
