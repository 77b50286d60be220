#pragma once
#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/settings/LocalPrefsManager.h"
#include "bots/Player.h"
#include "bots/StartTour.h"
#include "core/ids/lobby.h"
#include "core/ids/views.h"
#include "data/messages/PostMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/events/GameEntryDisplayPopupTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiInternal.h"
#include "lobby/home/LobbyPopupManager.h"
#include "lobby/post/PostData.h"
#include "net/NetworkManager.h"
#include "net/web/NetworkManagerWEB.h"
#include "phone/DesktopHost.h"
#include "servers/Backend.h"
#include "servers/web/WebApi.h"
#include "servers/web/WebRule.h"
#include "tests/journeys/BackTranslation.h"
#include "tests/journeys/ScreenCheck.h"
#include "tests/support/InstalledContent.h"
#include "tests/support/RichAccount.h"

#include <cstdlib>
#include <set>

#include <gtest/gtest.h>

// The fixture of a test that plays the whole program against local servers. It has all operations of bots::Player:
//
//     struct Options : Journey {};
//
//     TEST_F(Options, CloseWithTheBackKey)
//     {
//         StartInLobby();
//         Tap("Options");
//         WaitFor(eUIType::P_OptionSetting_canvas);
//         Back();
//         WaitUntilClosed(eUIType::P_OptionSetting_canvas);
//     }
//
// A wait in vain ends the test. An error in the log fails it unless TakeErrors claims it, and so does a text that is
// too small or cut off, and whatever else LayoutFaults finds. A tap fails it that pays, unless the button isFinal. With
// PICTURES=FOLDER in the environment, every view and popup that the journey reaches is saved there.
//
// With JOURNEY_LANGUAGE=de it plays in German, and still names widgets by their English texts. The few tests that
// compare a text themselves fail then, but the layout is judged, and PICTURES shows the screens.
//
// New accounts are rich, unless the options set them up otherwise.
//
// `backend` makes the servers misbehave, tells what they were asked, and holds the accounts and the servers' clock. A
// fixture that needs other options hands them to the constructor: `Tutorial() : Journey({.newAccountsPlayTutorial =
// true}) {}`.
class Journey : public testing::Test, public bots::Player {
protected:
    enum class Install {
        // The data folder is empty.
        Fresh,

        // The terms are accepted and everything is downloaded, but nobody has signed in.
        Downloaded,
    };

    explicit Journey(servers::BackendOptions options = {})
        : Player(std::getenv("PICTURES") ? std::getenv("PICTURES") : ""), backend(WithTestContent(std::move(options)))
    {
        letServersWork = [this] { backend.AwaitServerThread(); };
        onLook = [this] {
            for (const std::string& fault : LayoutFaults())
                EXPECT_FALSE(m_layoutFaults.insert(fault).second) << "The screen's layout: " << fault;
        };
    }

    // The language in which the program starts, by its name in content/texts.
    static inline std::string language = std::getenv("JOURNEY_LANGUAGE") ? std::getenv("JOURNEY_LANGUAGE") : "en";

    // Starts the program, and runs no frame of it yet.
    void Launch(Install install = Install::Downloaded)
    {
        namespace fs = std::filesystem;
        const std::string data = Folder() + "/data";
        fs::remove_all(data);
        if (install == Install::Downloaded)
            fs::copy(DownloadedData(), data, fs::copy_options::recursive | fs::copy_options::create_hard_links);
        m_host = StartProgram(backend, data);
    }

    // Ends the program and starts it again, with the data that it has left.
    void Relaunch()
    {
        EndProgram();
        m_host = StartProgram(backend, Folder() + "/data");
    }

    // Starts the program, and waits until the title asks for the tap.
    void StartAtTitle()
    {
        Launch();
        bots::PlayToTitle(*this);
    }

    // Starts the program, and signs in as a new player: "Player1", with the account "P00001".
    void StartInLobby()
    {
        StartAtTitle();
        bots::EnterLobby(*this);
        Settle();
    }

    // Like StartInLobby, but with an account that exists already, and that `prepare` has changed on the server:
    //
    //     StartInLobby([](servers::Call& call) { call.account.exp = 150; });
    void StartInLobby(const std::function<void(servers::Call&)>& prepare)
    {
        StartAtTitle();
        NetworkManager::WEB()->Send_SessionCreate("", 0, {});
        Settle();
        backend.Web().Change(MyInfo::Account()->AccountID, prepare);
        Relaunch();
        ReturnToLobby();
    }

    // Plays from the intro to the lobby, as after a restart.
    void ReturnToLobby()
    {
        WaitUntil("the intro", [] { return World::ActiveScene() == "0.IntroScene"; });
        bots::PlayToTitle(*this);
        bots::EnterLobby(*this);
        Settle();
    }

    // Waits until every web request has been answered.
    void Settle()
    {
        WaitUntil("the web API", [] { return NetworkManager::WEB()->IsIdle(); });
    }

    void WaitForGreetings()
    {
        WaitUntil("the end of the greetings", [] { return LobbyPopupManager::Instance()->HasGreeted(); });
    }

    // From the next visit to the lobby on, only this popup greets the player.
    void GreetOnlyWith(GameEntryPopupType type)
    {
        WaitForGreetings();
        TableData::GameEntryDisplayPopupTable::SetRows({{.popupType = type, .popupDisplayType = 1}});
    }

    // Lets that much time pass at once, on the clocks of the servers and of the client.
    void Pass(double seconds)
    {
        backend.Advance(seconds);
        GameDefine::UpdateServerTime(backend.Now());
    }

    // Leaves the program for the background and comes back, on a device where it stands still meanwhile.
    static void LookAway(int32_t times)
    {
        Application::Machine().runsInBackground = false;
        for (; times > 0; --times)
            for (const bool isBack : {false, true})
                MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::Scene::ApplicationFocus, isBack);
    }

    // Adds up the goods in the player's mails of that type.
    int32_t MailedAmount(PostData::PostType type)
    {
        int32_t amount = 0;
        const auto add = [&](const PostReadResponse& reply) {
            for (const PostRead& post : reply.postList)
                if (post.postType == static_cast<int32_t>(type))
                    amount += post.contentsCount;
        };
        NetworkManager::WEB()->SendPostRead(1, {NetworkManager::WEB(), add});
        Settle();
        return amount;
    }

    // The signed-in player's account, as the server has it.
    servers::Account ServerAccount() { return backend.Web().AccountOf(MyInfo::Account()->AccountID); }

    void TapAt(Vec2 place) override
    {
        const Transform* hit = engine::internal::Ui::Hit(place);
        const Ref<Button> button = hit ? hit->object->FindAbove<Button>() : nullptr;
        const std::string player = MyInfo::IsInstantiated() ? MyInfo::Account()->AccountID : "";

        // Whoever tries again has chosen to pay before. And opening a fighter's mastery may use up a cartridge.
        const bool mayPay = IsOpen(eUIType::P_NetworkError_canvas) || IsOpen(eUIType::V_Fighter_canvas);
        if (mayPay || !button || button->isFinal || player.empty())
            return Player::TapAt(place);
        const std::string name(button->object->name);
        const servers::Account before = backend.Web().AccountOf(player);
        Player::TapAt(place);
        EXPECT_FALSE(HasPaid(before, backend.Web().AccountOf(player))) << name << " pays, so it has to be isFinal";
    }

    void TearDown() override
    {
        PictureNewScreens();
        for (const std::string& error : TakeErrors())
            ADD_FAILURE() << "The log has an error: " << error;

        // The client ends before its servers do.
        Application::Reset();
    }

    servers::Backend backend;

private:
    // Action points don't count: a match takes them when it begins.
    static bool HasPaid(const servers::Account& before, const servers::Account& after)
    {
        const api::AccountMoney& old = before.money;
        const api::AccountMoney& now = after.money;
        if (now.fm < old.fm || now.allDia < old.allDia || now.allBlackDia < old.allBlackDia ||
            now.redDia < old.redDia || after.zrt < before.zrt)
            return true;
        return std::ranges::any_of(before.items,
                                   [&](const api::Item& item) { return after.ItemCount(item.ItemIndex) < item.Qty; });
    }

    std::unique_ptr<phone::DesktopHost> m_host;

    // Those that have been reported.
    std::set<std::string> m_layoutFaults;

    static servers::BackendOptions WithTestContent(servers::BackendOptions options)
    {
        if (!options.built)
            options.built = &TestContent();
        if (!options.setUpAccount)
            options.setUpAccount = MakeRich;
        return options;
    }

    static const std::string& Folder()
    {
        static const TestFolder folder;
        return folder.path;
    }

    // Returns the stand-in for the phone, which the program needs for as long as it runs.
    [[nodiscard]] static std::unique_ptr<phone::DesktopHost> StartProgram(servers::Backend& backend,
                                                                          const std::string& data)
    {
        Application::Start({.content = TestApplicationFolder(), .data = data, .headless = true});
        const auto isSpoken = [](std::string_view culture) { return culture.starts_with(language.substr(0, 2)); };
        const auto* const culture = std::ranges::find_if(engine::SystemCultures, isSpoken);
        Application::Machine().language = static_cast<int32_t>(culture - std::begin(engine::SystemCultures));
        englishOf = nullptr;
        if (language != "en")
            englishOf = [](const std::string& shown) { return EnglishOf(shown, language); };
        std::unique_ptr<phone::DesktopHost> host = phone::StartDesktopHost(backend);
        OpenFirstScene();
        return host;
    }

    static void EndProgram()
    {
        LocalPrefsManager::Save();
        Application::Reset();
    }

    // The downloads are played once for each test program, and every journey gets hard links to their files.
    static std::string DownloadedData()
    {
        static const std::string downloaded = [] {
            const std::string data = Folder() + "/downloaded";
            servers::Backend backend(WithTestContent({.hostFolder = Folder()}));
            bots::Player player;
            const auto host = StartProgram(backend, data);
            bots::PlayToTitle(player);
            EndProgram();
            return data;
        }();
        return downloaded;
    }
};
