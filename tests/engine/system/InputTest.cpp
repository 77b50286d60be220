/*
 * Puts key and touch events into Input and checks what the frames after them tell. Events put
 * between two frames wait in order, and Application::Step makes a frame that takes up only what
 * can be told apart, so a press and its release do not share one. Tell turns the state of a key,
 * or the list of touches, into text, so that a whole frame is compared at once.
 */
#include "engine/system/Application.h"
#include "engine/system/Input.h"

#include <gtest/gtest.h>

namespace {
// What Input tells of a key in a frame.
std::string Tell(Key key)
{
    std::string told;
    if (Input::WentDown(key))
        told += "down ";
    if (Input::IsHeld(key))
        told += "held ";
    if (Input::WentUp(key))
        told += "up ";
    return told;
}

std::string Tell(const std::vector<Touch>& touches)
{
    // Indexed by the number of the phase, so the order here has to match that of the enum's
    // values.
    constexpr const char* phases[] = {"began", "moved", "stationary", "ended", "cancelled"};
    std::string told;
    for (const Touch& touch : touches)
        told += fmt::format("{} {} {},{} by {},{}; ", touch.finger, phases[int32_t(touch.phase)], touch.position.x,
                            touch.position.y, touch.delta.x, touch.delta.y);
    return told;
}
} // namespace

TEST(Input, EveryPressIsSeenInAFrameOfItsOwn)
{
    constexpr Key Space = Key::Space;

    struct Case {
        const char* what;
        std::vector<bool> put;
        std::vector<std::string> frames;
    };

    // A frame shows one press or release of the key and the rest wait: true, false, true, false
    // fills four frames, down, up, down, up, and the fifth is empty. A second true while the key
    // is held changes nothing, nor does a false for a key that is not held.
    const Case cases[] = {
        {"pressed and kept", {true}, {"down held ", "held ", "held "}},
        {"pressed twice at once", {true, true}, {"down held ", "held "}},
        {"released between two frames", {true, false}, {"down held ", "up ", ""}},
        {"tapped twice between two frames", {true, false, true, false}, {"down held ", "up ", "down held ", "up ", ""}},
        {"released without a press", {false}, {"", ""}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        // The first case leaves Space held, and the next one has to start with a key that is up.
        Application::Reset();
        for (const bool held : c.put)
            Input::PutKey(Space, held);
        EXPECT_EQ(Tell(Space), "") << "only from the next frame on";
        for (const std::string& frame : c.frames) {
            Application::Step();
            EXPECT_EQ(Tell(Space), frame);
        }
    }
    Application::Reset();
    Input::PutKey(Key(5000), true);
    Input::PutKey(Key::None, true);
    Application::Step();
    EXPECT_FALSE(Input::AnyWentDown());
}

TEST(Input, FingersBeginMoveAndEnd)
{
    auto next = [] {
        Application::Step();
        return Tell(Input::Touches());
    };
    // The moves of finger 0 are joined: the second frame tells of 15,21 by 5,1, counted from
    // 10,20, and 12,20 is not seen. A beginning has its own frame, so the end of finger 1 waits
    // for the second.
    Input::PutTouch(0, {10, 20}, true);
    Input::PutTouch(0, {12, 20}, true);
    Input::PutTouch(0, {15, 21}, true);
    Input::PutTouch(1, {50, 50}, true);
    Input::PutTouch(1, {50, 50}, false);
    EXPECT_EQ(next(), "0 began 10,20 by 0,0; 1 began 50,50 by 0,0; ");
    EXPECT_EQ(next(), "0 moved 15,21 by 5,1; 1 ended 50,50 by 0,0; ");
    EXPECT_EQ(next(), "0 stationary 15,21 by 0,0; ");
    Input::PutTouch(0, {15, 30}, false);
    EXPECT_EQ(next(), "0 ended 15,30 by 0,9; ");
    // Lifting a finger that is not down gives no touch.
    Input::PutTouch(0, {15, 30}, false);
    EXPECT_EQ(next(), "");
}

TEST(Input, KeysHaveTheirNames)
{
    struct Case {
        Key key;
        const char* name;
    };

    const Case cases[] = {{Key('a'), "A"},
                          {Key('7'), "Alpha7"},
                          {Key::Keypad9, "Keypad9"},
                          {Key::F1, "F1"},
                          {Key::F15, "F15"},
                          {Key::LeftShift, "LeftShift"},
                          {Key::JoystickButton0, "JoystickButton0"},
                          {Key(357), "Joystick1Button7"}};
    for (const Case& c : cases)
        EXPECT_EQ(Input::NameOf(c.key), c.name);
    const std::vector<Key>& all = Input::AllKeys();
    EXPECT_TRUE(std::is_sorted(all.begin(), all.end()));
}
