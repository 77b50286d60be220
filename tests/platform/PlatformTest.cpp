/*
 * Checks the platform layer on a desktop, with JavaHost in the place of the Java side. A test
 * registers the Java methods it needs with JavaHost::Method, runs the C++ code that calls them,
 * and then compares the result or the calls that JavaHost has recorded. The fixture installs a
 * Korean device before each test, and CallsOf turns the recorded calls of one method into lines of
 * text.
 */
#include "engine/services/JavaHost.h"
#include "engine/system/Application.h"
#include "phone/DeviceHost.h"
#include "platform/DeviceInfo.h"
#include "platform/MarketingSDK.h"
#include "platform/SingularSDK.h"
#include "platform/VQCrash.h"
#include "unused/platform/AppConfigurationLoader.h"

#include <thread>

#include <gmock/gmock.h>

namespace {
struct Platform : testing::Test {
    void SetUp() override { phone::InstallDeviceHost({.language = "ko", .country = "KR"}); }

    // The text arguments of the calls of one Java method so far, each call as one line.
    static std::vector<std::string> CallsOf(std::string_view method)
    {
        // A call without text arguments still adds an empty line, so the size of the result is the
        // number of calls. The worker test counts "detach" that way.
        std::vector<std::string> lines;
        for (const JavaHost::Call& call : JavaHost::Calls()) {
            if (call.method != method)
                continue;
            std::string& line = lines.emplace_back();
            // Numbers and objects are left out. The bar after each text keeps an empty one
            // visible: "it broke", "it broke" and "" become "it broke|it broke||".
            for (const java::Value& argument : call.arguments)
                if (const auto* text = std::get_if<std::string>(&argument))
                    line += *text + "|";
        }
        return lines;
    }
};
} // namespace

TEST_F(Platform, TheBatteryLevelStandsMissingValues)
{
    struct Case {
        int32_t level, scale, percent;
    };

    // 1 of 3 is 33.3 percent and comes out as 33. A negative level, a negative scale or a scale of
    // 0, which could not be divided by, gives 50.
    for (const Case c : {Case{45, 100, 45}, {1, 3, 33}, {-1, 100, 50}, {45, -1, 50}, {45, 0, 50}}) {
        JavaHost::Method("android.content.Intent", "getIntExtra", "si",
                         [c](java::Object*, const java::Arguments& arguments) {
                             // Both numbers are read through the same Java method, so the name in
                             // the first argument decides which one to answer.
                             return java::Value(java::As<std::string>(arguments[0]) == "level" ? c.level : c.scale);
                         });
        EXPECT_EQ(DeviceInfo::GetBatteryLevel(), c.percent) << c.level << " of " << c.scale;
    }
}

TEST_F(Platform, TheDesktopAnswersForThePhone)
{
    EXPECT_EQ(DeviceInfo::GetDeviceCultureName(), "ko_KR");
    EXPECT_EQ(DeviceInfo::GetBatteryStatus(), DeviceInfo::BatteryStatus::Full);
    EXPECT_GT(DeviceInfo::GetAvailableSpace(true), 0);
    EXPECT_THAT(DeviceInfo::GetDeviceInfomation(), testing::EndsWith("USER : desktop\n"));
    EXPECT_FALSE(Ombrine::AppConfigurationLoader().ContainsKey("a"));
}

TEST_F(Platform, OnlyElementsWithATextAreConfigured)
{
    // The events of <root><a>1</a><b/></root>.
    const std::pair<int32_t, std::string> events[] = {{0, ""},  {2, "root"}, {2, "a"}, {4, "1"}, {3, ""},
                                                      {2, "b"}, {3, ""},     {3, ""},  {1, ""}};
    // The place in the script of events. getEventType reads it without moving, next moves first
    // and then reads, and both getters answer the text of the current event. Nothing stops at the
    // array's end, so the reader must not ask for more after the event of type 1.
    size_t at = 0;
    JavaHost::Method("Parser", "getEventType", "", [&](auto...) { return java::Value(events[at].first); });
    JavaHost::Method("Parser", "next", "", [&](auto...) { return java::Value(events[++at].first); });
    for (const char* getter : {"getName", "getText"})
        JavaHost::Method("Parser", getter, "", [&](auto...) { return java::Value(events[at].second); });

    Ombrine::AppConfigurationLoader::Entries entries;
    Ombrine::AppConfigurationLoader::ReadXmlProperties(java::New("Parser"), entries);
    // "root" holds only elements and "b" is empty, so neither leaves an entry.
    EXPECT_THAT(entries, testing::ElementsAre(testing::Pair("a", "1")));
}

TEST_F(Platform, MilestonesReachAttributionOnlyOnceItRuns)
{
    // Sent before Initialize, so it reaches firebaseEvent but is missing from the attribution
    // tokens below.
    MarketingSDK::SendAppEvent(MarketingSDK::Event::login);
    MarketingSDK::Initialize();
    // A second call must not add another app_open_event. The second one in the list comes from the
    // pause and return further down.
    MarketingSDK::Initialize();
    MarketingSDK::SendAppEvent(MarketingSDK::Event::MAX);
    MarketingSDK::SendAppEvent(static_cast<MarketingSDK::Event>(26));
    Application::paused.Raise(true);
    Application::paused.Raise(false);

    std::vector<std::string> tokens;
    for (const SingularSDK::SentEvent& event : SingularSDK::SentEvents())
        tokens.push_back(event.token);
    EXPECT_THAT(tokens, testing::ElementsAre("app_open_event", "fm_success", "app_open_event"));
    EXPECT_THAT(CallsOf("firebaseEvent"), testing::ElementsAre("login|login|", "fm_success|fm_success|"));
}

TEST_F(Platform, LoggedExceptionsAreReportedOnceAndErrorsAreNot)
{
    VQCrash::Init("dev");
    // If the second call listened to the log again, the exception would be reported twice.
    VQCrash::Init("dev");
    Log::Error("only an error");
    Log::Write(LogLevel::Exception, "it broke");
    EXPECT_THAT(CallsOf("_logCrashException"), testing::ElementsAre("it broke|it broke||"));
}

TEST_F(Platform, AnUncaughtExceptionIsReportedWithItsTypeAndCause)
{
    VQCrash::Init("dev");
    try {
        try {
            throw std::out_of_range("no such round");
        } catch (...) {
            // Wraps the out_of_range that is being handled inside the new runtime_error, so the
            // outer exception carries its cause.
            std::throw_with_nested(std::runtime_error("no replay"));
        }
    } catch (const std::exception& exception) {
        // This passes on the message alone, yet the report must name the type and the cause. It is
        // therefore raised inside the catch block, while the exception is still the current one.
        Log::unhandled.Raise(exception.what());
    }
    EXPECT_THAT(CallsOf("_logCrashException"), testing::ElementsAre(testing::AllOf(
                                                   testing::HasSubstr("runtime_error"), testing::HasSubstr("no replay"),
                                                   testing::HasSubstr("out_of_range : no such round"))));
}

TEST_F(Platform, AWorkerReportsOnlyWhileItIsAttached)
{
    // What Java answers to an attach: 0 lets the thread in, -1 turns it away.
    int32_t refusal = 0;
    JavaHost::Method("java.lang.Thread", "attach", "", [&](auto...) { return java::Value(refusal); });
    JavaHost::Method("java.lang.Thread", "detach", "", [](auto...) { return java::Value(); });
    // Joining at once keeps the two workers apart, so the answer can be changed between them
    // without a lock.
    std::thread(VQCrash::LeaveBreadcrumb, "first").join();
    refusal = -1;
    std::thread(VQCrash::LeaveBreadcrumb, "second").join();
    EXPECT_THAT(CallsOf("leaveBreadcrumb"), testing::ElementsAre("first|"));
    // Two workers ran, but the one that was turned away has nothing to detach.
    EXPECT_EQ(CallsOf("detach").size(), 1u);
}
