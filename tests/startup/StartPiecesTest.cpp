#include "app/services/GameDefine.h"
#include "app/sound/VideoHandler.h"
#include "engine/base/Files.h"
#include "engine/graphics/Video.h"
#include "engine/system/Application.h"
#include "engine/templates/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextField.h"
#include "lobby/account/UIPopup_LoginPC_canvas.h"
#include "platform/VQApisResult.h"
#include "startup/OtherServers.h"
#include "startup/UIPopup_ServerClose.h"
#include "tests/engine/TestFolder.h"

#include <gtest/gtest.h>

namespace {
struct Movie : testing::Test {
    void Play(VideoHandler::Options options)
    {
        Application::Start({.headless = true, .movieSeconds = 1});
        SceneObject* object = SceneObject::Create("Movie");
        object->SetActive(false);
        handler = object->Add<VideoHandler>();
        handler->m_videoPlayer = object->Add<engine::VideoPlayer>();
        handler->m_videoPlayer->url = "movie.mp4";
        handler->m_videoOutput = object->Add<RawImage>();
        object->SetActive(true);
        handler->Play({handler.Get(), [this] { ++ends; }}, options);
        Run(0.5);
    }

    static void Run(double seconds)
    {
        for (int32_t frame = 0; frame < seconds * 60; ++frame)
            Application::Step();
    }

    Ref<VideoHandler> handler;
    int32_t ends = 0;
};

TEST_F(Movie, ASkippedOneEndsOnce)
{
    Play({.skippable = true});
    handler->OnClickSkip();
    EXPECT_EQ(ends, 1);
    Run(1);
    EXPECT_EQ(ends, 1);
}

TEST_F(Movie, ALoopEndsAfterItsLastPassEvenWhenItWasSkipped)
{
    Play({.loop = true, .skippable = true});
    Run(2);
    EXPECT_EQ(ends, 0);
    handler->OnClickSkip();
    handler->SetLoop(false);
    Run(1);
    EXPECT_EQ(ends, 2);
}

TEST_F(Movie, BeginsAgainAfterAPause)
{
    Play({});
    handler->OnClickSkip();
    Application::paused.Raise(true);
    Application::paused.Raise(false);
    Run(0.8);
    EXPECT_EQ(ends, 0);
    Run(0.4);
    EXPECT_EQ(ends, 1);
}

TEST(OtherServers, AMistakeInTheSettingsIsNamed)
{
    const TestFolder folder;
    const std::string file = folder.path + "/servers.json";
    const auto problem = [&] {
        try {
            LoadOtherServers(file);
            return std::string();
        } catch (const std::runtime_error& error) {
            return std::string(error.what());
        }
    };
    EXPECT_NE(problem().find("is missing"), std::string::npos);
    const std::pair<const char*, const char*> cases[] = {
        {"configurationHost", "no JSON"},
        {R"({"configurationHost": 7410, "cipherSecret": "s"})", "configurationHost"},
        {R"({"configurationHost": "http://127.0.0.1"})", "cipherSecret"},
        {R"({"configurationHost": "http://127.0.0.1", "cipherSecret": "s"})", ""},
    };
    for (const auto& [text, expected] : cases) {
        Files::Write(file, text);
        EXPECT_NE(problem().find(expected), std::string::npos) << text;
        EXPECT_EQ(problem().empty(), expected == std::string_view()) << text;
    }
}

TEST(MaintenanceMessage, TakesItsTimesOnlyWhenAllFits)
{
    // Whatever the device's zone, the month and the seconds stay.
    GameDefine::maintenanceTimeFormat = "yyyy-MM ss";
    GameDefine::maintenanceStartTime = "2030-05-15 08:30:07 +09:00";
    GameDefine::maintenanceEndTime = "2030-06-15 08:30:09 -03:00";
    EXPECT_EQ(UIPopup_ServerClose::WithMaintenanceTimes("{0} to {1}"), "2030-05 07 to 2030-06 09");
    EXPECT_EQ(UIPopup_ServerClose::WithMaintenanceTimes("{0} to {2} {"), "{0} to {2} {");
    GameDefine::maintenanceStartTime = "soon";
    EXPECT_EQ(UIPopup_ServerClose::WithMaintenanceTimes("{0} to {1}"), "{0} to {1}");
}

TEST(LoginForm, KnowsAnEmailAddress)
{
    for (const char* address : {"a@b.example", "first.last@b\u00fccher.example"})
        EXPECT_TRUE(UIPopup_LoginPC_canvas::IsVaildEmail(address)) << address;
    for (const char* text : {"", " ", "a@b", "a b@c.example", "a@b@c.example", "@b.example", "a@.example", "a@b."})
        EXPECT_FALSE(UIPopup_LoginPC_canvas::IsVaildEmail(text)) << text;
}

TEST(LoginForm, TakesAPasswordFromTheKeysAlone)
{
    Application::Reset();
    Application::Start({.headless = true});
    SceneObject* form = Instantiate(Template::Plain(ClassOf<UIPopup_LoginPC_canvas>(), "Form"));
    TextField* password = form->transform->FindBelow("m_inputPW")->object->Get<TextField>();
    password->Select();
    EXPECT_FALSE(password->composes);
    form->SetActive(false);
    EXPECT_TRUE(password->composes);
    Application::Reset();
}

TEST(GatewayAnswer, IsReadOrSaysWhyNot)
{
    const std::pair<const char*, int32_t> cases[] = {
        {R"({"errorCode": "200", "errorMessage": "ok"})", 200},
        {R"({"errorCode": 401, "errorMessage": "no", "errorCause": "token"})", 401},
        {"", 196613},
        {"[1]", 6},
        {R"({"errorCode": "many", "errorMessage": ""})", 6},
    };
    for (const auto& [answer, code] : cases)
        EXPECT_EQ(VQApisResult::FromJson(answer).errorCode, code) << answer;
}
} // namespace
