#include "app/settings/ProhibitedWordsManager.h"
#include "app/ui/ShortCutManager.h"
#include "core/ids/shortcuts.h"
#include "core/ids/views.h"
#include "data/model/account/MyInfo.h"
#include "lobby/profile/AccountTitleManager.h"
#include "lobby/profile/UIPopup_AccountIconSelect.h"
#include "lobby/profile/UIPopup_AccountTitle.h"
#include "tests/support/Journey.h"

namespace {
struct SharedWidgets : Journey {
    template <class Cell>
    void TapCell(int32_t entry)
    {
        const auto find = [entry]() -> Cell* {
            for (Cell* cell : World::FindAll<Cell>())
                if (cell->index == entry && cell->IsRunning())
                    return cell;
            return nullptr;
        };
        WaitUntil("a cell of the grid", find);
        Tap(find()->object);
    }
};

TEST_F(SharedWidgets, ChooseAnIconAndATitle)
{
    StartInLobby();
    UIPopup_AccountIconSelect::Open();
    WaitFor(eUIType::P_AccountIconSelect_canvas);
    TapCell<UIUnit_AccountIconSlot>(2);
    Picture("P_AccountIconSelect_canvas");
    Tap("m_toggleFrame");
    TapCell<UIUnit_AccountIconSlot>(1);
    TapCell<UIUnit_AccountIconSlot>(5); // an empty cell
    Tap("Apply");
    WaitUntilClosed(eUIType::P_AccountIconSelect_canvas);
    EXPECT_EQ(MyInfo::Instance()->GetAccountIconInfo().iconIndex, 3);
    EXPECT_EQ(MyInfo::Instance()->GetAccountIconInfo().iconFrameIndex, 2);

    AccountTitleManager* titles = AccountTitleManager::Instance();
    titles->Open();
    WaitFor(eUIType::P_AccountTitle_canvas);
    TapCell<UIUnit_AccountTitleSlot>(1);
    TapCell<UIUnit_AccountTitleFrameSlot>(0);
    Tap("m_colorSelectors1");
    Picture("P_AccountTitle_canvas");
    Tap("Apply");
    WaitUntilClosed(eUIType::P_AccountTitle_canvas);
    EXPECT_EQ(titles->ApplyTitleDataIndex(), 2);
    EXPECT_EQ(titles->ApplyFrameDataIndex(), 1);
    EXPECT_EQ(titles->ApplyColorIndex, 1);
}

TEST_F(SharedWidgets, TheLobbyShortcutClosesPopups)
{
    StartInLobby();
    Tap("V_TopMenu_canvas/Menu");
    Wait(0.3);
    Tap("Support");
    WaitFor(eUIType::P_Support_canvas);
    const auto views = [&] { return backend.Seen("host webView show").size(); };
    const size_t before = views();
    const char* pages[] = {"FAQ", "GameGuide", "TermsOfService", "PrivacyPolicy", "OperationPolicy"};
    for (const char* page : pages)
        Tap(fmt::format("P_Support_canvas/{}", page));
    EXPECT_EQ(views(), before + std::size(pages));
    ShortCutManager::ShortCut(ShortCutType::Lobby);
    WaitUntilClosed(eUIType::P_Support_canvas);
}

TEST_F(SharedWidgets, NicknamesAreChecked)
{
    StartInLobby();
    const std::pair<const char*, const char*> cases[] = {
        {"Ab", ""},
        {"Renée", ""},
        {"นที", ""},
        {"さくらー", ""},
        {"王小明", ""},
        {"김민준", ""},
        {"Жанна", ""},
        {"xxADMINyy", "not allowed"},
        {"GM", "not allowed"},
        {"gmx", ""},
        {"", "Enter"},
        {"A", "at least"},
        {"Abcdefghijklm", "at most"},
        {"Ab Cd", "not allowed"},
        {"Ab€", "not allowed"},
        {"\u0E48\u0E48", "not allowed"},
    };
    for (const auto& [name, complaint] : cases) {
        std::string message;
        EXPECT_EQ(ProhibitedWordsManager::CheckName(name, message), *complaint == 0) << name;
        EXPECT_NE(message.find(complaint), message.npos) << name;
    }
}
} // namespace
