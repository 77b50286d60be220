#include "core/collections/LimitContentsContainer.h"
#include "core/patterns/CallbackListener.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

namespace {
std::string s_told;
CallbackListener<int64_t> s_changed;

// Tells its name and the value, and does what the test asks for.
struct Screen : Component {
    void OnChanged(int64_t value)
    {
        s_told += object->name + std::to_string(value) + " ";
        if (onCall)
            onCall();
    }

    void OnOther(int64_t) { s_told += "other "; }

    std::function<void()> onCall;
};

void Regist(Screen& screen)
{
    s_changed.RegistListener({&screen, &Screen::OnChanged});
}

void Remove(Screen& screen)
{
    s_changed.RemoveListener({&screen, &Screen::OnChanged});
}

std::array<Ref<Screen>, 3> ThreeScreens()
{
    Application::Reset();
    s_changed.Release();
    s_told.clear();
    std::array<Ref<Screen>, 3> screens;
    for (size_t i = 0; i < 3; ++i) {
        screens[i] = SceneObject::Create(std::string(1, static_cast<char>('a' + i)))->Add<Screen>();
        Regist(*screens[i].Get());
    }
    return screens;
}

std::string Tell(int64_t value)
{
    s_changed.Invoke(value);
    return std::exchange(s_told, {});
}
} // namespace

TEST(CallbackListener, CallsEachFunctionOnce)
{
    const auto [a, b, c] = ThreeScreens();
    Regist(*a.Get());
    s_changed.RegistListener({a.Get(), &Screen::OnOther});
    EXPECT_EQ(Tell(1), "a1 b1 c1 other ");
    Remove(*a.Get());
    DestroyNow(b);
    EXPECT_EQ(Tell(2), "c2 other ");
}

TEST(CallbackListener, MayChangeWhileItIsCalled)
{
    struct Case {
        const char* what;
        std::function<void(Screen& first, Screen& second)> act;
        const char *told, *toldNext;
    };

    const Case cases[] = {
        {"the first one leaves", [](Screen& a, Screen&) { Remove(a); }, "a1 b1 c1 ", "b2 c2 "},
        {"it sends the next away", [](Screen&, Screen& b) { Remove(b); }, "a1 c1 ", "a2 c2 "},
        {"it leaves and comes back", [](Screen& a, Screen&) { Remove(a), Regist(a); }, "a1 b1 c1 ", "a2 b2 c2 "},
        {"it brings another", [](Screen& a, Screen&) { s_changed.RegistListener({&a, &Screen::OnOther}); },
         "a1 b1 c1 other ", "a2 b2 c2 other "},
        {"all are sent away", [](Screen&, Screen&) { s_changed.Release(); }, "a1 ", ""},
        {"it fails", [](Screen&, Screen&) { throw std::runtime_error("no money"); }, "a1 b1 c1 ", "a2 b2 c2 "},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const auto screens = ThreeScreens();
        screens[0]->onCall = [&] { c.act(*screens[0].Get(), *screens[1].Get()); };
        EXPECT_EQ(Tell(1), c.told);
        EXPECT_EQ(Tell(2), c.toldNext);
    }
}

TEST(LimitContentsContainer, ShowsOneAfterTheOther)
{
    struct Tickets : ItemLimitContents::LimitContentsContainer<char> {
        std::vector<char> GetTimeLimitDrawsNearItemAllObject() override { return {}; }

        std::vector<int32_t> GetTimeLimitRemoveItemAll() override { return {}; }
    } tickets;

    tickets.assign({'a', 'b'});
    EXPECT_EQ(*tickets.GetTimeLimitItemObject(), 'b');
    EXPECT_FALSE(tickets.GetTimeLimitItemObject());
    EXPECT_FALSE(tickets.GetTimeLimitItemObject());
}
