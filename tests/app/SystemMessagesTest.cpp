#include "app/loading/FadeScreen.h"
#include "app/popups/UIPopup_System.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "tests/support/InstalledContent.h"
#include "unused/app/UIIndicator.h"

#include <gtest/gtest.h>

namespace {
TEST(SystemMessage, TheBackKeyFollowsTheTypeOfTheLastMessage)
{
    StartWithInterface();
    UIManager& ui = *UIManager::Instance;
    const std::pair<SystemMsgType, std::string> cases[] = {
        {SystemMsgType::Type_OKBack, ""},
        {SystemMsgType::Type_OkCancel, "cancel"},
        {SystemMsgType::Type_MarketLink, "ok"},
    };
    for (const auto& [type, expected] : cases) {
        std::string ran;
        ui.ShowSystemMsg("", "replaced", SystemMsgType::Type_OKONLY, [&] { ran += "replaced"; }, {});
        ui.ShowSystemMsg("", "shown", type, [&] { ran += "ok"; }, [&] { ran += "cancel"; });
        for (int32_t frame = 0; frame < 10; ++frame)
            Application::Step();
        EXPECT_TRUE(ui.SendEscapeKeyEvent());
        EXPECT_EQ(ran, expected);
        EXPECT_FALSE(ui.ContainsAtStack(eUIType::P_SystemPopup));
    }
}

TEST(TimeNotice, EndsWhenAPopupWouldCoverIt)
{
    StartWithInterface();
    UIManager& ui = *UIManager::Instance;
    int32_t ended = 0;
    ui.OpenSystemTimeNotice("notice", 2, [&] { ++ended; });
    Application::Step();
    EXPECT_TRUE(ui.IsOpenUI(eUIType::P_TimeNotice));
    ui.ShowSystemMsg("", "question", SystemMsgType::Type_OkCancel, {}, {});
    Application::Step();
    EXPECT_FALSE(ui.IsOpenUI(eUIType::P_TimeNotice));
    EXPECT_TRUE(ui.IsCurrentUI(eUIType::P_SystemPopup));
    EXPECT_EQ(ended, 1);
}

TEST(BusyIndicator, TimesOutOnceAndNeverShowsOverTheLoadingScreen)
{
    StartWithInterface();
    UIManager& ui = *UIManager::Instance;
    int32_t timeOuts = 0;
    UIIndicator::ShowIndicator(IndicatorCall::WEB, [&] { ++timeOuts; }, 1);
    UIIndicator::ShowIndicator(IndicatorCall::TCP, [&] { timeOuts += 10; }, 1);
    EXPECT_TRUE(ui.bShowLoadingIndicator());
    UIIndicator::HideIndicator(IndicatorCall::TCP);
    Application::Step(2);
    Application::Step(2);
    EXPECT_EQ(timeOuts, 1);

    ui.ShowLoadingScreen(true);
    ui.ShowIndicator(true, IndicatorCall::WEB);
    EXPECT_FALSE(ui.bShowLoadingIndicator());
}

// The next request begins at once, or a frame later, as after a question to the store.
TEST(BusyIndicator, AppearsAlsoWhenManyShortRequestsFollowOneAnother)
{
    for (const int32_t framesBetween : {0, 1}) {
        SCOPED_TRACE(framesBetween);
        StartWithInterface();
        UIManager& ui = *UIManager::Instance;
        const Transform* busy = ui.transform->FindBelow("Busy");
        const Ref<CanvasGroup> sign = busy->FindBelow("Spinner")->object->Get<CanvasGroup>();
        for (int32_t request = 0; request < 4; ++request) {
            ui.ShowIndicator(false, IndicatorCall::WEB);
            for (int32_t frame = 0; frame < framesBetween; ++frame)
                Application::Step(0.02);
            ui.ShowIndicator(true, IndicatorCall::WEB);
            for (int32_t frame = 0; frame < 5; ++frame)
                Application::Step(0.05);
        }
        EXPECT_EQ(sign->alpha, 1);
    }
}

TEST(FadeScreen, EasesAndStaysAtItsEnd)
{
    StartEngineOnContent();
    FadeScreen* fade = FadeScreen::Instance();
    fade->StartFadeScreen(0, 0, 0.2f, 1, {0, 0, 0, 1});
    Application::Step(0.1);
    EXPECT_NEAR(fade->Alpha(), 0.5f, 1e-3f);
    Application::Step(0.2);
    EXPECT_EQ(fade->Alpha(), 1);
    fade->StartFadeScreen(0, 1, 0, 0, {0, 0, 0, 1});
    Application::Step();
    EXPECT_FALSE(fade->object->IsActive());
}
} // namespace
