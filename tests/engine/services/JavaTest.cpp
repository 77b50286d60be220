#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/services/JavaHost.h"
#include "engine/system/Application.h"

#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {
using testing::ElementsAre;

struct JavaListener : Component {
    void Callback(const std::string& text) { heard.push_back(std::to_string(frame) + " " + text); }

    static inline int32_t frame = 0;
    std::vector<std::string> heard;
    FIELDS_OF(JavaListener, Component)
    METHODS(JavaListener, Callback)
};

REGISTER(JavaListener);

struct Java : testing::Test {
    Java() { Application::Reset(); }

    ~Java() override { Application::Reset(); }
};

// The kinds of the row that was chosen.
void DefineShow(const std::string& kinds)
{
    JavaHost::Method("Terms", "show", kinds,
                     [kinds](java::Object*, const java::Arguments&) { return "(" + kinds + ")"; });
}

template <class Call>
std::string ErrorOf(Call call)
{
    try {
        call();
    } catch (const java::Error& error) {
        return error.what();
    }
    return "none";
}
} // namespace

TEST_F(Java, RowsAreChosenByKinds)
{
    for (const char* kinds : {"i", "ii", "si", "bl", "SIFo", ""})
        DefineShow(kinds);
    const auto object = java::Proxy("Listener", nullptr);

    struct Case {
        java::Arguments arguments;
        std::string chosen;
    };

    const Case cases[] = {
        {{}, "()"},
        {{1}, "(i)"},
        {{1, 2}, "(ii)"},
        {{"text", 2}, "(si)"},
        {{java::Value(), 2}, "(si)"},
        {{true, int64_t(2)}, "(bl)"},
        {{std::vector<std::string>{}, std::vector<int32_t>{}, std::vector<float>{}, object}, "(SIFo)"},
        {{java::Value(), java::Value(), java::Value(), std::shared_ptr<java::Object>()}, "(SIFo)"},
        {{java::Value()}, "There is no Java method Terms.show(-)."},
        {{1.0f}, "There is no Java method Terms.show(f)."},
        {{"secret"}, "There is no Java method Terms.show(s)."},
    };
    for (const Case& c : cases) {
        std::string chosen;
        const std::string error =
            ErrorOf([&] { chosen = java::As<std::string>(java::CallStatic("Terms", "show", c.arguments)); });
        EXPECT_EQ(chosen.empty() ? error : chosen, c.chosen);
    }
}

TEST_F(Java, WhatIsMissingOrThrownReachesTheCaller)
{
    JavaHost::Method("Kit", "refuse", "",
                     [](java::Object*, const java::Arguments&) -> java::Value { throw java::Error("refused"); });
    const auto fail = [](java::Object*, const java::Arguments&) -> java::Value { throw std::out_of_range("too far"); };
    JavaHost::Method("Kit", "fail", "s", fail);
    JavaHost::Method("Kit", "keepSecret", "s", fail);
    JavaHost::Mask("keepSecret");
    EXPECT_EQ(ErrorOf([] { java::CallStatic("Oru", "initialize"); }), "There is no Java class Oru.");
    EXPECT_EQ(ErrorOf([] { java::New("Oru"); }), "There is no Java class Oru.");
    EXPECT_EQ(ErrorOf([] { java::ReadStatic("Kit", "VERSION"); }), "There is no Java field Kit.VERSION.");
    EXPECT_EQ(ErrorOf([] { java::CallStatic("Kit", "refuse"); }), "refused");
    EXPECT_EQ(ErrorOf([] { java::CallStatic("Kit", "fail", {"token"}); }), "Kit.fail(\"token\") failed: too far");
    EXPECT_EQ(ErrorOf([] { java::CallStatic("Kit", "keepSecret", {"token"}); }), "Kit.keepSecret failed.");
    EXPECT_TRUE(java::HasClass("Kit"));
    EXPECT_FALSE(java::HasClass("Oru"));
}

TEST_F(Java, AnswersComeInALaterFrame)
{
    struct Case {
        const char* what;
        std::vector<JavaHost::Script> scripts;
        std::vector<std::string> heard;
    };

    const Case cases[] = {
        {"unless told otherwise", {}, {"2 yes", "2 yes"}},
        {"another text", {{.text = "no"}}, {"2 no", "2 yes"}},
        {"never", {{.times = 0}}, {"2 yes"}},
        {"twice", {{.times = 2}}, {"2 yes", "2 yes", "2 yes"}},
        {"later", {{.frames = 3}}, {"2 yes", "4 yes"}},
        {"one after the other", {{.text = "a"}, {.text = "b", .frames = 0}}, {"2 a", "2 b"}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        const Ref<JavaListener> listener = SceneObject::Create("Receiver")->Add<JavaListener>();
        JavaHost::SetReceiver("Receiver", "Callback");
        JavaHost::Method("Session", "signIn", "i", [](java::Object*, const java::Arguments&) {
            JavaHost::Answer("signIn", "yes");
            return java::Value();
        });
        for (const auto& script : c.scripts)
            JavaHost::Next("signIn", script);
        for (JavaListener::frame = 1; JavaListener::frame < 6; ++JavaListener::frame) {
            Application::Step();
            if (JavaListener::frame != 1)
                continue;
            java::CallStatic("Session", "signIn", {1});
            java::CallStatic("Session", "signIn", {2});
            EXPECT_TRUE(listener->heard.empty());
        }
        EXPECT_EQ(listener->heard, c.heard);
        ASSERT_EQ(JavaHost::Calls().size(), 2u);
        EXPECT_EQ(java::As<int32_t>(JavaHost::Calls()[1].arguments[0]), 2);
    }
}

TEST_F(Java, ObjectsHaveFieldsOfTheirOwn)
{
    JavaHost::Field("Point", "x", 1);
    JavaHost::Method("Point", "new", "i", [](java::Object* self, const java::Arguments& arguments) {
        self->Write("x", arguments[0]);
        return java::Value();
    });
    JavaHost::Method("Point", "twice", "",
                     [](java::Object* self, const java::Arguments&) { return java::As<int32_t>(self->Read("x")) * 2; });
    const auto a = java::New("Point", {4}), b = java::New("Point", {5});
    EXPECT_EQ(java::As<float>(a->Call("twice")), 8.0f);
    EXPECT_EQ(java::As<int64_t>(b->Read("x")), 5);
    EXPECT_EQ(java::As<int32_t>(java::ReadStatic("Point", "x")), 1);
    EXPECT_THROW(a->Read("y"), java::Error);
    EXPECT_THROW(java::New("Point"), java::Error);
    EXPECT_EQ(java::CurrentActivity(), java::CurrentActivity());
}

TEST_F(Java, AProxyIsCalledFromAnyThread)
{
    std::shared_ptr<java::Object> listener;
    JavaHost::Method("Reporter", "listen", "o", [&](java::Object*, const java::Arguments& arguments) {
        listener = java::As<std::shared_ptr<java::Object>>(arguments[0]);
        return java::Value();
    });
    std::vector<std::string> heard;
    java::CallStatic("Reporter", "listen",
                     {java::Proxy("OnCrash", [&](std::string_view method, java::Arguments arguments) {
                         World::Post([&, text = std::string(method) + " " + java::As<std::string>(arguments[0])] {
                             heard.push_back(text);
                         });
                         return java::Value(true);
                     })});
    std::thread([&] {
        EXPECT_EQ(java::AttachThread(), 0);
        EXPECT_TRUE(java::As<bool>(listener->Call("onCrash", {"now"})));
        java::DetachThread();
    }).join();
    EXPECT_TRUE(heard.empty());
    Application::Step();
    EXPECT_THAT(heard, ElementsAre("onCrash now"));
}
