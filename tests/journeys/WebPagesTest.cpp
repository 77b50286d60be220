#include "app/ui/ShortCutManager.h"
#include "core/ids/scenes.h"
#include "core/ids/shortcuts.h"
#include "data/tables/system/HelpTable.h"
#include "engine/display/Window.h"
#include "tests/support/Journey.h"

#include <filesystem>
#include <sstream>

#include <gmock/gmock.h>
#include <sys/wait.h>

namespace {
// A game in a window that shows nothing, and a browser that only notes its addresses.
struct WebPages : Journey {
    WebPages()
    {
        InstallBrowser(fmt::format("#!/bin/sh\necho \"$*\" >>{}\n", folder.path + "/opened"));
        setenv("PATH", (folder.path + ":" + path).c_str(), 1);
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        Launch();
        engine::internal::OpenWindow();

        // This window can't draw, which a player would have to be told.
        TakeErrors();
        bots::PlayToTitle(*this);
        bots::EnterLobby(*this);
        Settle();
        WaitForGreetings();
    }

    void TearDown() override
    {
        engine::internal::CloseWindow();
        Journey::TearDown();
        setenv("PATH", path.c_str(), 1);
        unsetenv("SDL_VIDEODRIVER");
        unsetenv("SDL_AUDIODRIVER");
    }

    void InstallBrowser(const std::string& script) const
    {
        Files::Write(folder.path + "/xdg-open", script);
        std::filesystem::permissions(folder.path + "/xdg-open", std::filesystem::perms::owner_all);
    }

    // The pages by their file and place, in the order in which the browser has got them.
    std::vector<std::string> Opened() const
    {
        std::string text;
        Files::Read(folder.path + "/opened", text);
        std::vector<std::string> pages;
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line);)
            pages.push_back(line.substr(line.rfind('/') + 1));
        return pages;
    }

    void ExpectPage(const std::string& page)
    {
        expected.push_back(page);
        WaitUntil(page, [&] { return Opened().size() >= expected.size(); });
        EXPECT_EQ(Opened(), expected);
    }

    void TapForPage(const std::string& button, const std::string& page)
    {
        Tap(button);
        ExpectPage(page);
    }

    const TestFolder folder;
    const std::string path = std::getenv("PATH");
    std::vector<std::string> expected;
};

TEST_F(WebPages, OpenInTheBrowserOnlyWhenThePlayerAsks)
{
    ASSERT_TRUE(engine::internal::HasWindow());
    const std::tuple<SceneType, const char*, const char*> screens[] = {
        {SceneType::Lobby_FighterList, "V_TopMenu_canvas/m_unitHelpButton", "GameGuide.html?lang=en#fighters"},
        {SceneType::Lobby_ControllerItem, "V_TopMenu_canvas/m_unitHelpButton", "GameGuide.html?lang=en#controllers"},
        {SceneType::Lobby_Ranking, "V_TopMenu_canvas/m_unitHelpButton", "GameGuide.html?lang=en#ranking"},
    };
    for (const auto& [scene, button, page] : screens) {
        const size_t views = backend.Seen("host webView show").size();
        SceneManager::ChangeCurrentScene(scene);
        WaitFor(scene);
        Settle();
        EXPECT_EQ(backend.Seen("host webView show").size(), views + 1) << "the first visit brings up the help";
        TapForPage(button, page);
    }
    TapForPage("V_Ranking_canvas/m_helpBtn", "GameGuide.html?lang=en#ranking");

    ShortCutManager::ShortCut(ShortCutType::InGameNoticeView);
    ExpectPage("Notice.html?lang=en#ingame");
    ShortCutManager::ShortCut(ShortCutType::Support);
    TapForPage("P_Support_canvas/FAQ", "CustomerSupport.html?lang=en#faq");
    TapForPage("P_Support_canvas/TermsOfService", "terms.html?lang=en");
    TapForPage("P_Support_canvas/PrivacyPolicy", "privacy.html?lang=en");
    TapForPage("P_Support_canvas/OperationPolicy", "policy.html?lang=en");
    WaitUntil("the end of all browsers", [] { return waitpid(-1, nullptr, WNOHANG | WNOWAIT) < 0; });
}

TEST_F(WebPages, AMissingOrFailingBrowserIsReported)
{
    ShortCutManager::ShortCut(ShortCutType::Support);
    InstallBrowser("#!/bin/sh\nexit 3\n");
    Tap("P_Support_canvas/FAQ");
    WaitForText("No browser");
    WaitUntilClosed(eUIType::P_TimeNotice);

    setenv("PATH", "/nowhere", 1);
    Tap("P_Support_canvas/FAQ");
    WaitForText("No browser");
}

// Each page that the configuration or the guide's table names is served.
TEST_F(WebPages, AreServed)
{
    const builder::FileMap& files = TestContent().delivery;
    for (const char* page : {"Notice.html", "Forum.html", "CustomerSupport.html", "terms.html", "privacy.html"})
        EXPECT_TRUE(files.contains(std::string("pages/") + page)) << page;
    for (const char* guide : {"pages/GameGuide.html", "pages/GameGuide.ja.html"})
        for (const auto& row : TableData::HelpTable::Iter())
            EXPECT_THAT(files.at(guide), testing::HasSubstr("id=\"" + row.webAddressString + "\""));
}
} // namespace
