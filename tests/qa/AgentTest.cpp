/*
 * Talks to the automation agent as an outside test driver would, and compares its answers text by
 * text. The fixture's host installs the Java classes first, and OruSDK::Init then introduces the
 * agent to it. Ask sends a message from another thread, runs one frame in which the agent answers,
 * and looks up the reply by its id. Long actions also send progress reports, which have no message
 * id and are found through Heard.
 */
#include "engine/system/Application.h"
#include "engine/templates/Template.h"
#include "qa/agent/JsonHelper.h"
#include "qa/agent/OruSDK.h"
#include "tests/qa/AutomationHost.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

namespace {
// On a screen of 1280 x 720: a label that fills the top left quarter, and one that is switched off.
constexpr const char* QuarterLabel = R"({
  "components": [{ "type": "Canvas", "referenceSize": [1280, 720] }],
  "children": [
    { "name": "Title", "components": [
      { "type": "RectTransform", "anchorMin": [0, 0.5], "anchorMax": [0.5, 1], "size": [0, 0] },
      { "type": "Text", "text": "Fight" }, { "type": "OruMarker", "Marker": "top" }] },
    { "name": "Hidden", "active": false, "components": [{ "type": "Text", "text": "Fight" }] }] })";

struct Agent : testing::Test {
    void SetUp() override { ASSERT_TRUE(OruSDK::Init()); }

    std::string Ask(OruMessage message)
    {
        const int32_t id = host.Send(std::move(message));
        Application::Step();
        return host.Reply(id).value_or("(no reply)");
    }

    // As a member it is built before SetUp runs, so its Java methods are in place when Init looks
    // for them.
    AutomationHost host;
};
} // namespace

TEST(AgentActivation, NeedsAHostThatAccepts)
{
    // No host exists yet, so Init fails, and a receiver can't be registered either.
    EXPECT_FALSE(OruSDK::Init());
    EXPECT_FALSE(OruSDK::RegisterReceiver("Win", {"Test", "Win", [](std::string) { return OruResult::SUCCESS; }}));

    Application::Reset();
    AutomationHost host;
    host.SetAccepting(false);
    EXPECT_FALSE(OruSDK::Init());
    host.SetAccepting(true);
    EXPECT_TRUE(OruSDK::Init());
    EXPECT_TRUE(OruSDK::Init());
    // The refused attempt and the first accepted one. The Init after that succeeds without asking
    // the host again.
    EXPECT_EQ(host.Initializations(), 2);
}

TEST_F(Agent, AnswersByteForByte)
{
    using Entries = std::vector<std::vector<std::string>>;
    const SceneObject* title =
        Instantiate(Template::Read(ParseJson(QuarterLabel), "Screen"))->transform->Find("Title")->object;
    // The id is given when the object is made, so the expected texts have to be put together here.
    const std::string id = std::to_string(title->InstanceId());
    // The anchors span x from 0 to 0.5 and y from 0.5 to 1, counted from the bottom. The reply
    // counts y from the top, so the rectangle starts at 0, 0 and its centre is at 0.25, 0.25.
    const std::string place = R"("position":[0.25,0.25],"rect":[0.0,0.0,0.5,0.5],"marker":"top")";
    const std::string label = R"([{"clazz":["Text"],"name":"Title","type":["text"],)" + place +
                              R"(,"text":"Fight","sprite":"","texture":"","instanceId":)" + id + R"(,"children":[]}])";
    const std::string custom = R"([{"clazz":["Text"],"name":"Title",)" + place +
                               R"(,"properties":{"Text":{"text":"Fight"}},"instanceId":)" + id + "}]";

    struct Case {
        const char* what;
        OruMessage message;
        std::string reply;
    };

    // The first number has no effect, because Send gives out its own id. The second is the message
    // type: 0 for questions about the scene or the registered actions, 1 for an action, 2 for
    // components and 3 for a long action. The title's centre lies at x = 0.25, so an area that
    // begins there still holds it and one that begins at 0.5 doesn't. The hidden label has the
    // same text but must not turn up in a reply.
    const Case cases[] = {
        {"a centre on the area's edge", {0, 0, "GetSceneObjectListByText", "Fight", {0.25, 0, 1, 1}}, label},
        {"a centre outside", {0, 0, "GetSceneObjectListByText", "Fight", {0.5, 0, 1, 1}}, "[]"},
        {"a marker needs no area", {0, 0, "GetSceneObjectListByMarker", "top"}, label},
        {"a missing area",
         {0, 0, "GetSceneObjectListByPosition"},
         "Exception occurred in onMessage - the message has no position\n"},
        {"by a member's value",
         {0, 2, "GetCustomObjectListByValue", "", {0, 0, 1, 1}, 0, Entries{{"Text", "text", "Fight"}}},
         custom},
        {"by another value",
         {0, 2, "GetCustomObjectListByValue", "", {0, 0, 1, 1}, 0, Entries{{"Text", "text", "Rest"}}},
         "[]"},
        {"a derived class doesn't count",
         {0, 2, "GetCustomObjectListByPosition", "", {0, 0, 1, 1}, 0, Entries{{"Graphic"}}},
         "[]"},
        {"a class's members",
         {0, 2, "GetComponentInfo", "", {}, 0, Entries{{"OruMarker"}}},
         R"({"properties":[{"name":"Marker","type":"String"}],"methods":[]})"},
        {"an unknown class", {0, 2, "GetComponentInfo", "", {}, 0, Entries{{"Nothing"}}}, "component not found"},
        {"no class", {0, 2, "GetComponentInfo", "", {}, 0, Entries{}}, "Invalid parameter"},
        {"the actions",
         {0, 0, "GetRegisteredReceiver"},
         R"({"sync":["SampleMethod","SampleGoldCheat"],"async":["SampleAsyncCustomAction"]})"},
        {"an action",
         {0, 1, "SampleGoldCheat"},
         R"({"className": "OruMessageHandler", "methodName": "CheatGold", "result": )"
         R"({"result": true, "message": "Apply Gold Cheat Succeess", "dict": {}, "list": []}})"},
        {"an unknown action", {0, 1, "Nothing"}, "There is no implementation"},
        {"an unknown long action",
         {0, 3, "Nothing"},
         R"({"executionResultCode":1,"executionResultMessage":"There is no implementation"})"},
        {"an unknown kind of message", {0, 5, "GetScene"}, "(no reply)"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(Ask(c.message), c.reply);
    }
}

TEST_F(Agent, ALongActionReportsInOrderAndFreesItsKey)
{
    // The text "2" asks for two loops, and the key marks the reports that belong to this action.
    // The first loop runs in the same frame as the message, which is why its report is heard
    // before the reply.
    Ask({.messageType = 3, .message = "SampleAsyncCustomAction", .stringParam = "2", .key = 7});
    // Type 4 asks whether the key is still in use: "True" between the two loops, "False" once the
    // action has finished.
    Ask({.messageType = 4, .key = 7});
    // Enough frames for the second loop and the closing report.
    for (int32_t frame = 0; frame < 130; ++frame)
        Application::Step();
    Ask({.messageType = 4, .key = 7});

    EXPECT_THAT(host.Heard(),
                testing::ElementsAre(
                    R"({"isFinish":false,"key":7,"executionResult":"SampleAsyncCustomAction \"loop\" 0"})",
                    R"({"executionResultCode":0,"executionResultMessage":"AsyncCustomAction enqueued to main thread"})",
                    "True", R"({"isFinish":false,"key":7,"executionResult":"SampleAsyncCustomAction \"loop\" 1"})",
                    R"({"isFinish":true,"key":7,"executionResult":"routine is finishied succesfully"})", "False"));
}

TEST_F(Agent, ALongActionThatFailsStillFinishes)
{
    // "many" is not a number of loops. The failure must still send a report with isFinish set, or
    // a driver would wait for the key for ever.
    Ask({.messageType = 3, .message = "SampleAsyncCustomAction", .stringParam = "many", .key = 7});
    EXPECT_THAT(host.Heard().front(), testing::StartsWith(R"({"isFinish":true,"key":7,"executionResult":"Exception)"));
    EXPECT_EQ(Ask({.messageType = 4, .key = 7}), "False");
}

TEST_F(Agent, AHierarchyMayBe48LevelsDeep)
{
    SceneObject* deepest = SceneObject::Create("root");
    // The root doesn't count as a level, so 48 nested children are still accepted and the next one
    // is refused.
    for (int32_t level = 1; level <= 48; ++level)
        deepest = SceneObject::Create("child", deepest->transform);
    EXPECT_THAT(Ask({.message = "GetUIHierachy"}), testing::StartsWith("[{"));
    SceneObject::Create("too deep", deepest->transform);
    EXPECT_THAT(Ask({.message = "GetUIHierachy"}), testing::HasSubstr("Max allowed object depth"));
}

TEST(AgentJson, WritesNumbersAndTextsAsTheHostReadsThem)
{
    // A whole number keeps its ".0", the float third is cut to 15 digits, very small and very
    // large numbers get an exponent of at least two digits, and NaN becomes 0.0.
    const Json values{1.0, double(1.0f / 3), 1e-5, 1.5e15, std::nan(""), "가\"/\n"};
    EXPECT_EQ(Oru::Helpers::JsonHelper::Compact(values), R"([1.0,0.333333343267441,1E-05,1.5E+15,0.0,"\uAC00\"/\n"])");
    // Spaced keeps the Korean letter that Compact escapes, but it too escapes control characters.
    EXPECT_EQ(Oru::Helpers::JsonHelper::Spaced({"가", "\x01"}), R"(["가", "\u0001"])");
}
