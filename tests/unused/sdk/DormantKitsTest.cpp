/*
 * Drives the kits from both sides on a desktop host. What a kit sends is read from the recorded
 * Java calls, and what it receives is fed in as JSON through the scene object's Callback, where
 * the handler number picks the receiver. The last test writes kit descriptions into a temporary
 * folder and reads the merged result from Setting.
 */
#include "engine/base/Files.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/World.h"
#include "engine/services/JavaHost.h"
#include "engine/system/Application.h"
#include "phone/DesktopHost.h"
#include "sdk/bridge/Kit.h"
#include "tests/engine/TestFolder.h"
#include "unused/sdk/GameCenter.h"
#include "unused/sdk/Setting.h"
#include "unused/sdk/TCPSession.h"
#include "unused/sdk/UIView.h"
#include "unused/sdk/UIViewRotation.h"

#include <gtest/gtest.h>

namespace {
using namespace VelquorS;

// The answer is taken by value, so the number can be added without changing the caller's copy.
void DeliverAnswer(int32_t handler, Json answer)
{
    answer["handlerNum"] = handler;
    CallbackManager::VelquorSceneObject()->Callback(answer.dump());
}

TEST(TcpSession, SendsOnlyKnownValuesAndKeepsLongOnesExact)
{
    using Properties = std::vector<TCPSessionProperty>;
    phone::DesktopHost host;
    TCPSession::Execute(TCPSession::Action::SET_PROPERTIES,
                        TCPSession::Info{{"worldID", 1},
                                         {"characterID", "c"},
                                         {"other", "o"},
                                         {"propertyList", Properties{TCPSessionIntProperty("k", 5)}}});
    // Neither worldID, given here as a number, nor the key other appears in the text that is sent.
    EXPECT_EQ(java::As<std::string>(JavaHost::Calls().back().arguments.at(1)),
              R"({"characterID":"c","propertyList":[{"Key":"k","StringValue":"","IntValue":5,"LongValue":0,)"
              R"("BooleanValue":false,"PropertyType":1,"ValueType":1}]})");

    Properties heard;
    TCPSession::TCPSessionExecuteDelegate::GetInstance().Received = [&](int32_t, const TCPSession::Info& info) {
        heard = std::get<Properties>(info.at("propertyList"));
    };
    // The first property has an unknown ValueType and is dropped. The second holds 2 to the power
    // of 53 plus 1, which a double would round to an even number, so the value has to stay an
    // integer all the way.
    DeliverAnswer(2, Json::parse(R"({"responseType":8,"responseDictionary":{"propertyList":[
        {"Key":"a","PropertyType":1,"ValueType":9},
        {"Key":"b","PropertyType":1,"ValueType":2,"LongValue":9007199254740993}]}})"));
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].LongValueProperty, 9007199254740993);
}

TEST(NativeView, OnlyAMarkedViewLetsTheScreenRotateWhileItIsOpen)
{
    phone::DesktopHost host;
    const ScreenRotation before = ScreenRotation::Current();
    // Marks location 2 only; location 1 keeps the rule for views without a mark.
    UIViewRotation::Instance().SetRotation(2, true);
    std::vector<bool> mayStandUpright;
    for (const int32_t location : {1, 2}) {
        UIView::Show(location,
                     [&](UIViewState) { mayStandUpright.push_back(ScreenRotation::Current().autorotateToPortrait); });
        for (int frame = 0; frame < 3; ++frame)
            Application::Step();
    }
    // The callback runs twice for each view, on opening and on closing. The last false shows that
    // the rotation is put back before the closing is reported.
    EXPECT_EQ(mayStandUpright, (std::vector{false, false, true, false}));
    EXPECT_EQ(ScreenRotation::Current(), before);
}

TEST(GameCenterKit, AProfileImageComesOnlyFromTheCacheFolder)
{
    phone::DesktopHost host;
    const std::string picture = Texture::Create(2, 2)->EncodePng();
    // The same valid picture lies in all three places, so a refusal comes from the name and not
    // from the file.
    for (const char* file : {"/cache/face.png", "/cache/inner/face.png", "/face.png"})
        Files::Write(Application::DataFolder() + file, picture);
    std::vector<bool> hasImage;
    const int32_t handler = GameCenterCallback::SetLoadProfileImageCallback(
        [&](const MaybeResult&, Texture* image) { hasImage.push_back(image); });
    for (const char* name : {"face.png", "../face.png", "inner/face.png", "missing.png", ""})
        DeliverAnswer(handler, {{"imageFileName", name}});
    // Only a plain name directly in the cache folder gives an image. A path upwards, a path into a
    // subfolder, a missing file and an empty name still call back, but with null.
    EXPECT_EQ(hasImage, (std::vector{true, false, false, false, false}));
}

TEST(KitDescriptions, AreMergedWithoutTheReplacedViews)
{
    const TestFolder folder;
    Files::Write(folder.path + "/resources/CoreKit.json", R"({"gameCode":"dev"})");
    Files::Write(folder.path + "/VelquorS/Kits/a.vqplugin", R"({
        "Core": {"Setting": "CoreKitSetting", "Android": {"views": {"className": "Mine"}}},
        "Odd": {"Setting": "Unknown", "iOS": {"UiView": {"VQGNoticeManager": 1, "Mine": 2}, "Request": "r"}}})");
    Files::Write(folder.path + "/VelquorS/Kits/web/b.vqplugin", R"({"Core": {"Setting": "WebViewKitSetting",
        "Android": {"views": [{"className": "com.velquor.uiview.Coupon"}, "plain"]},
        "iOS": {"DeepLink": [{"className": "VQGNoticeManager"}, {"path": 3}]}}})");
    Application::Start({.content = folder.path, .headless = true});

    VQGPlugin::Setting& setting = VQGPlugin::Setting::Instance();
    // A single object under views becomes a list of one before the lists are joined. The Coupon
    // view is left out because the web view kit replaces it.
    EXPECT_EQ(setting.pluginAndroid.dump(), R"({"views":[{"className":"Mine"},"plain"]})");
    // On this side numbers become text and a lone Request becomes a list. VQGNoticeManager is
    // dropped both as a key and as a className.
    EXPECT_EQ(setting.pluginiOS.dump(), R"({"UiView":{"Mine":"2"},"Request":["r"],"DeepLink":[{"path":"3"}]})");
    // Core is described twice but counts once, and Odd has an unknown setting and makes no kit,
    // though its iOS entries are merged all the same.
    ASSERT_EQ(setting.kits.size(), 1u);

    Json plist = Json::object();
    setting.kits.at("Core")->GetInfoPlists(plist);
    // The second scheme takes the place of the first instead of joining it, while the entry made
    // from the game code stays.
    for (const char* scheme : {"old", "new"}) {
        GoogleSignInKitSetting::getInstance().urlScheme_ios = scheme;
        GoogleSignInKitSetting::getInstance().GetInfoPlists(plist);
    }
    EXPECT_EQ(plist["CFBundleURLTypes"].dump(), R"([{"CFBundleURLSchemes":["vqdev","new"]}])");

    WebViewKitSetting::getInstance().mergeLegacyVQPlugin = false;
    setting.refreshKits();
    // Without the merging, Coupon stays beside Mine and plain. The count of 3 also shows that a
    // refresh builds the lists anew, as adding to the old ones would give 5.
    EXPECT_EQ(setting.pluginAndroid["views"].size(), 3u);

    Files::Write(folder.path + "/VelquorS/Kits/z.vqplugin", R"({"Twin": {"iOS": {"UiView": {"Mine": 3}}}})");
    EXPECT_THROW(setting.refreshKits(), ReadError);
}
} // namespace
