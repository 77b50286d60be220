#include "engine/audio/Mixer.h"
#include "engine/display/FramePainter.h"
#include "engine/display/Keyboard.h"
#include "engine/display/Window.h"
#include "engine/scene/World.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"
#include "engine/system/KeyboardLayout.h"
#include "engine/system/SystemInternal.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextField.h"
#include "tests/engine/Screen.h"

#include <csignal>

#include <SDL.h>
#include <gtest/gtest.h>

namespace {
// A window of SDL's driver for machines without a display. What a device does is told as SDL tells it.
// That driver has no OpenGL, so these tests also show that the program runs on without pictures.
struct WindowTest : testing::Test {
    void SetUp() override
    {
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1"); // nobody looks at this window
        Application::Reset();
        Application::Start({});
        ASSERT_TRUE(internal::HasWindow());
        Application::Step();
    }

    void TearDown() override
    {
        engine::SetFirstWindow({});
        internal::CloseWindow();
        unsetenv("SDL_VIDEODRIVER");
        unsetenv("SDL_AUDIODRIVER");
        SDL_ResetHint(SDL_HINT_AUDIODRIVER); // newer versions of SDL keep a driver that was chosen by name
        Application::Machine() = {};
    }

    static void Tell(SDL_Event event)
    {
        SDL_PushEvent(&event);
        Application::Step();
    }

    static void Tell(SDL_WindowEventID what)
    {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = uint8_t(what);
        Tell(event);
    }

    // Newer versions of SDL count windows together with much else.
    static SDL_Window* OpenWindow()
    {
        SDL_Window* window = nullptr;
        for (Uint32 id = 1; id < 10'000 && !window; ++id)
            window = SDL_GetWindowFromID(id);
        return window;
    }

    // On a US keyboard, unless the key's place is given.
    static SDL_Event KeyEvent(SDL_EventType type, SDL_Keycode key, SDL_Scancode place = SDL_SCANCODE_UNKNOWN)
    {
        SDL_Event event{};
        event.type = type;
        event.key.keysym.sym = key;
        event.key.keysym.scancode = place == SDL_SCANCODE_UNKNOWN ? SDL_GetScancodeFromKey(key) : place;
        return event;
    }

    // Newer versions of SDL crash when a program pushes text into their queue. So where text is typed, it and the keys
    // around it go straight to the keyboard. The next frame takes them in their order.
    static void PutKey(SDL_EventType type, SDL_Keycode key, Uint16 modifiers = KMOD_NONE)
    {
        SDL_Event event = KeyEvent(type, key);
        event.key.keysym.mod = modifiers;
        engine::TakeKey(event.key, /*isTyping=*/true);
    }

    static void TypeText(const char* text) { engine::TakeTypedText(text, /*isInOrder=*/false); }
};
} // namespace

TEST_F(WindowTest, KeysArriveUnderTheirNames)
{
    struct Case {
        SDL_Keycode pressed;
        const char* name;
        SDL_Scancode place = SDL_SCANCODE_UNKNOWN;
    };

    const Case cases[] = {{SDLK_a, "A"},
                          {SDLK_0, "Alpha0"},
                          {SDLK_SPACE, "Space"},
                          {SDLK_ESCAPE, "Escape"},
                          {SDLK_LEFT, "LeftArrow"},
                          {SDLK_F11, "F11"},
                          {SDLK_F13, "F13"},
                          {SDLK_KP_0, "Keypad0"},
                          {SDLK_KP_5, "Keypad5"},
                          {SDLK_LSHIFT, "LeftShift"},
                          {SDLK_MODE, "RightAlt", SDL_SCANCODE_RALT},
                          {SDLK_DELETE, "Delete"},
                          {SDLK_PRINTSCREEN, ""},
                          {U'ф', "A", SDL_SCANCODE_A},
                          {'&', "Alpha1", SDL_SCANCODE_1},
                          {SDLK_q, "A", SDL_SCANCODE_A},
                          {';', "Slash", SDL_SCANCODE_SLASH},
                          {'/', "Underscore", SDL_SCANCODE_INTERNATIONAL1},
                          {'<', "Less", SDL_SCANCODE_NONUSBACKSLASH},
                          {'\\', "Pipe", SDL_SCANCODE_INTERNATIONAL3},
                          {SDLK_ESCAPE, "Escape", SDL_SCANCODE_GRAVE}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Tell(KeyEvent(SDL_KEYDOWN, c.pressed, c.place));
        std::string down;
        for (const Key key : Input::AllKeys())
            if (Input::WentDown(key))
                down += Input::NameOf(key);
        EXPECT_EQ(down, c.name);
        Tell(KeyEvent(SDL_KEYUP, c.pressed, c.place));
        EXPECT_FALSE(Input::AnyWentDown());
    }
}

TEST_F(WindowTest, AKeyIsLetGoThoughTheLayoutHasGivenItAnotherMeaning)
{
    Tell(KeyEvent(SDL_KEYDOWN, SDLK_LCTRL));
    EXPECT_TRUE(Input::IsHeld(Key::LeftControl));
    Tell(KeyEvent(SDL_KEYUP, SDLK_CAPSLOCK, SDL_SCANCODE_LCTRL));
    EXPECT_FALSE(Input::IsHeld(Key::LeftControl));
}

// The display of SDL's driver has 1024 x 768 pixels.
TEST_F(WindowTest, TheFirstSizeFitsTheDisplayAndTwoWindowsStaySideBySide)
{
    struct Case {
        WindowSide side;
        int x;
        int width;
    };

    for (const Case& c :
         {Case{WindowSide::Middle, 0, 1024}, Case{WindowSide::Left, 0, 640}, Case{WindowSide::Right, 384, 640}}) {
        internal::CloseWindow();
        Application::Machine() = {};
        engine::SetFirstWindow({.side = c.side});
        Application::Start({});
        Application::Step();
        int x = 0;
        SDL_GetWindowPosition(OpenWindow(), &x, nullptr);
        EXPECT_EQ(x, c.x);
        EXPECT_EQ(Application::Machine().width, c.width);
        EXPECT_EQ(Application::Machine().height, c.width * 9 / 16);
    }
}

// Stored keys would be moved by it for good.
TEST_F(WindowTest, ALayoutFromBeforeTheFirstFocusDoesNotCount)
{
    SDL_HideWindow(OpenWindow());
    ASSERT_FALSE(SDL_GetKeyboardFocus());
    KeyboardLayout::Put({});
    Tell(SDL_Event{.type = SDL_KEYMAPCHANGED});
    EXPECT_TRUE(KeyboardLayout::Current().written.empty());
}

TEST_F(WindowTest, AHeldKeyStopsDeletingWhenItIsLetGo)
{
    const Ref<TextField> field = SceneObject::Create("Field", AddCanvas()->transform)->Add<TextField>();
    field->Set("0123456789");
    Application::Step();
    field->Select();
    Application::Step();

    // All of this arrives within one slow frame.
    SDL_Event event = KeyEvent(SDL_KEYDOWN, SDLK_BACKSPACE);
    for (event.key.repeat = 0; event.key.repeat < 8; ++event.key.repeat)
        SDL_PushEvent(&event);
    event.type = SDL_KEYUP;
    event.key.repeat = 0;
    SDL_PushEvent(&event);
    for (int32_t frame = 0; frame < 20; ++frame)
        Application::Step();
    EXPECT_EQ(field->Current(), "012345678");
}

TEST_F(WindowTest, WhatIsTypedWithinOneSlowFrameTakesEffectInItsOrder)
{
    struct Case {
        const char* what;
        std::string typed; // < Backspace, { LeftArrow, ^ Control and V, ! Return, * and # as below
        const char* value;
    };

    const Case cases[] = {
        {"deleted before writing", "<<<ab", "0ab"},
        {"written before deleting", "ab<", "0123a"},
        {"in turns", "a<b<c", "0123c"},
        {"with the caret moved", "{{a{b", "01ba23"},
        {"pasted between letters", "a^b", "0123a(pasted)b"},
        {"submitted before the rest", "a!b<", "0123a"},
        {"composed until the caret moved", "{*b", "0123b*"},
        {"composed until it was submitted", "a!*", "0123a*"},
        {"composed until a digit followed", "a7*", "0123a*7"},
        {"composed with Control and Shift", "a#b", "0123a#b"},
    };
    const auto strike = [](SDL_Keycode key) {
        PutKey(SDL_KEYDOWN, key);
        PutKey(SDL_KEYUP, key);
    };
    const Ref<Canvas> canvas = AddCanvas();
    Application::SetClipboard("(pasted)");
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const Ref<TextField> field = SceneObject::Create("Field", canvas->transform)->Add<TextField>();
        field->Set("0123");
        field->Select();
        Application::Step();
        for (const char letter : c.typed) {
            if (letter == '<') {
                strike(SDLK_BACKSPACE);
            } else if (letter == '{') {
                strike(SDLK_LEFT);
            } else if (letter == '!') {
                strike(SDLK_RETURN);
            } else if (letter == '^') {
                PutKey(SDL_KEYDOWN, SDLK_LCTRL, KMOD_LCTRL);
                PutKey(SDL_KEYDOWN, SDLK_v, KMOD_LCTRL);
                TypeText("м"); // SDL tells of Cyrillic letters all the same.
                PutKey(SDL_KEYUP, SDLK_v, KMOD_LCTRL);
                PutKey(SDL_KEYUP, SDLK_LCTRL);
            } else if (letter == '#') {
                // An input method hides the keys that follow these two.
                PutKey(SDL_KEYDOWN, SDLK_LCTRL, KMOD_LCTRL);
                PutKey(SDL_KEYDOWN, SDLK_LSHIFT, Uint16(KMOD_LCTRL | KMOD_LSHIFT));
                TypeText("#");
                PutKey(SDL_KEYUP, SDLK_LSHIFT);
                PutKey(SDL_KEYUP, SDLK_LCTRL);
            } else {
                if (letter != '*') // An input method has composed this one.
                    PutKey(SDL_KEYDOWN, letter);
                TypeText(std::string(1, letter).c_str());
                PutKey(SDL_KEYUP, letter);
            }
        }
        for (int32_t frame = 0; frame < 10; ++frame)
            Application::Step();
        EXPECT_EQ(field->Current(), c.value);
    }
}

// It hides the keys from SDL that it composes from.
TEST_F(WindowTest, AnInputMethodWritesAfterAShortcut)
{
    const Ref<TextField> field = SceneObject::Create("Field", AddCanvas()->transform)->Add<TextField>();
    field->Select();
    Application::SetClipboard("pasted");
    SDL_Event event = KeyEvent(SDL_KEYDOWN, SDLK_v);
    event.key.keysym.mod = KMOD_LCTRL;
    Tell(KeyEvent(SDL_KEYDOWN, SDLK_LCTRL));
    Tell(event);
    Tell(KeyEvent(SDL_KEYUP, SDLK_v));
    Tell(KeyEvent(SDL_KEYUP, SDLK_LCTRL));
    TypeText("가");
    Application::Step();
    EXPECT_EQ(field->Current(), "pasted가");
}

TEST_F(WindowTest, TextOfSdlIsWritten)
{
    // Newer versions of SDL crash when a program pushes text into their queue.
    if (internal::IsLayerOverSdl3())
        GTEST_SKIP();

    const Ref<TextField> field = SceneObject::Create("Field", AddCanvas()->transform)->Add<TextField>();
    field->Select();
    Application::Step();
    SDL_Event event{.type = SDL_TEXTEDITING};
    std::string_view("가").copy(event.edit.text, sizeof event.edit.text);
    Tell(event);
    EXPECT_EQ(field->Current(), "가");
    event = {.type = SDL_TEXTEDITING_EXT};
    event.editExt.text = SDL_strdup("가나");
    Tell(event);
    EXPECT_EQ(field->Current(), "가나");
    event = {.type = SDL_TEXTINPUT};
    std::string_view("다").copy(event.text.text, sizeof event.text.text);
    Tell(event);
    EXPECT_EQ(field->Current(), "다");
}

TEST_F(WindowTest, WhatAnInputMethodComposesStandsInTheField)
{
    const Ref<TextField> field = SceneObject::Create("Field", AddCanvas()->transform)->Add<TextField>();
    const auto compose = [](const char* text) {
        internal::PutUnfinishedText(text);
        Application::Step();
    };
    const auto write = [](const char* text) {
        TypeText(text);
        Application::Step();
    };
    field->Set("150");
    field->Select();
    field->SelectAll();
    compose("３");
    EXPECT_EQ(field->Current(), "３");
    compose("３０");
    EXPECT_EQ(field->Current(), "３０");
    compose("");
    EXPECT_EQ(field->Current(), "");
    write("３０");
    compose("");
    compose("５");
    EXPECT_EQ(field->Current(), "３０５");

    // A slow frame brings the key that ends a composition before the composition's last changes.
    field->Set("");
    compose("ㄱ");
    PutKey(SDL_KEYDOWN, SDLK_7);
    TypeText("7");
    PutKey(SDL_KEYUP, SDLK_7);
    internal::PutUnfinishedText("가");
    TypeText("가");
    compose("");
    EXPECT_EQ(field->Current(), "가7");

    // Newer versions of SDL keep the order.
    field->Set("");
    PutKey(SDL_KEYDOWN, SDLK_7);
    TypeText("7");
    PutKey(SDL_KEYUP, SDLK_7);
    engine::TakeTypedText("가", /*isInOrder=*/true);
    Application::Step();
    EXPECT_EQ(field->Current(), "7가");

    // The Delete key ends a composition. SDL tells of the key first.
    field->Set("");
    compose("가");
    PutKey(SDL_KEYDOWN, SDLK_DELETE);
    write("가");
    EXPECT_EQ(field->Current(), "가");

    // So does a shortcut.
    Application::SetClipboard("7");
    compose("５");
    PutKey(SDL_KEYDOWN, SDLK_LCTRL, KMOD_LCTRL);
    Application::Step();
    PutKey(SDL_KEYDOWN, SDLK_v, KMOD_LCTRL);
    Application::Step();
    compose("");
    EXPECT_EQ(field->Current(), "가５7");

    // A slow frame brings the whole shortcut before that end.
    Tell(KeyEvent(SDL_KEYUP, SDLK_v));
    compose("５");
    PutKey(SDL_KEYDOWN, SDLK_v, KMOD_LCTRL);
    PutKey(SDL_KEYUP, SDLK_v, KMOD_LCTRL);
    write("５");
    EXPECT_EQ(field->Current(), "가５7５7");

    // A field for a password takes only what the keys themselves write.
    field->Set("0");
    field->composes = false;
    Tell(KeyEvent(SDL_KEYDOWN, SDLK_BACKSPACE));
    Tell(KeyEvent(SDL_KEYUP, SDLK_BACKSPACE));
    compose("가");
    write("가");
    EXPECT_EQ(field->Current(), "");
    PutKey(SDL_KEYDOWN, SDLK_a);
    write("a");
    EXPECT_EQ(field->Current(), "a");
}

TEST_F(WindowTest, TheMouseIsAFinger)
{
    SDL_Event event{};
    event.type = SDL_MOUSEBUTTONDOWN;
    event.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .state = SDL_PRESSED, .x = 100, .y = 20};
    Tell(event);
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, Touch::Phase::Began);
    EXPECT_EQ(Input::Touches()[0].position, (Vec2{100, Application::Machine().height - 20.0f}))
        << "from the bottom left";
    EXPECT_TRUE(Input::IsHeld(Key::Mouse0));
    event.type = SDL_MOUSEBUTTONUP;
    event.button.state = SDL_RELEASED;
    Tell(event);
    EXPECT_EQ(Input::Touches()[0].phase, Touch::Phase::Ended);
}

TEST_F(WindowTest, PadsHaveTenButtonsAndOnePairOfAxes)
{
    const int index = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX,
                                                SDL_CONTROLLER_BUTTON_MAX, 0);
    ASSERT_GE(index, 0);
    Application::Step();
    Application::Step();
    ASSERT_EQ(Input::Joysticks().size(), 1u);
    SDL_Joystick* pad = SDL_JoystickOpen(index);
    auto set = [&](int axis, int value) { SDL_JoystickSetVirtualAxis(pad, axis, Sint16(value)); };
    set(SDL_CONTROLLER_AXIS_TRIGGERLEFT, -32768);
    set(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, 32767);
    set(SDL_CONTROLLER_AXIS_LEFTX, -32767);
    set(SDL_CONTROLLER_AXIS_LEFTY, 3000);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_Y, 1);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_RIGHTSTICK, 1);
    Application::Step();
    std::string held;
    for (const Key key : Input::AllKeys())
        if (Input::IsHeld(key))
            held += Input::NameOf(key) + ' ';
    EXPECT_EQ(held, "JoystickButton3 JoystickButton7 JoystickButton9 ");
    EXPECT_EQ(Input::Axis("Axis5"), -1);
    EXPECT_EQ(Input::Axis("Axis6"), 0) << "a stick at rest is never quite in the middle";
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_DPAD_UP, 1);
    Application::Step();
    EXPECT_EQ(Input::Axis("Axis6"), 1);

    // A tap may begin and end between two frames.
    set(SDL_CONTROLLER_AXIS_LEFTX, 0);
    Application::Step();
    ASSERT_EQ(Input::Axis("Axis5"), 0);
    for (const bool isDown : {true, false}) {
        SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, isDown);
        SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_DPAD_RIGHT, isDown);
        set(SDL_CONTROLLER_AXIS_TRIGGERLEFT, isDown ? 32767 : -32768);
        SDL_JoystickUpdate();
    }
    Application::Step();
    EXPECT_TRUE(Input::WentDown(Key::JoystickButton0));
    EXPECT_TRUE(Input::WentDown(Key(int32_t(Key::JoystickButton0) + 6)));
    EXPECT_EQ(Input::Axis("Axis5"), 1);
    Application::Step();
    EXPECT_EQ(Input::Axis("Axis5"), 0);
    EXPECT_FALSE(Input::IsHeld(Key::JoystickButton0));
    EXPECT_FALSE(Input::IsHeld(Key(int32_t(Key::JoystickButton0) + 6)));

    // So may the pause between two taps.
    int32_t presses = 0;
    for (const bool isDown : {true, false, true}) {
        SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, isDown);
        SDL_JoystickUpdate();
        if (!isDown)
            continue;
        for (int32_t frame = 0; frame < 2; ++frame) {
            Application::Step();
            presses += Input::WentDown(Key::JoystickButton0);
        }
    }
    EXPECT_EQ(presses, 2);

    // A slow frame may hold two whole taps.
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, false);
    Application::Step();
    presses = 0;
    for (const bool isDown : {true, false, true, false}) {
        SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, isDown);
        SDL_JoystickUpdate();
    }
    for (int32_t frame = 0; frame < 4; ++frame) {
        Application::Step();
        presses += Input::WentDown(Key::JoystickButton0);
    }
    EXPECT_EQ(presses, 2);

    // Newer versions of SDL tell of more buttons.
    SDL_Event paddle{};
    paddle.cbutton = {.type = SDL_CONTROLLERBUTTONDOWN, .button = SDL_CONTROLLER_BUTTON_MAX};
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, 1);
    Tell(paddle);
    EXPECT_TRUE(Input::IsHeld(Key::JoystickButton0));

    SDL_JoystickClose(pad);
    SDL_JoystickDetachVirtual(index);
    Application::Step();
    Application::Step();
    EXPECT_TRUE(Input::Joysticks().empty());
    EXPECT_FALSE(Input::IsHeld(Key::JoystickButton0));
    EXPECT_EQ(Input::Axis("Axis5"), 0);
}

// Tools that remap a pad add a second one, which repeats what the first does.
TEST_F(WindowTest, APressOfTwoPadsAtOnceCountsOnce)
{
    std::array<SDL_Joystick*, 2> pads{};
    for (SDL_Joystick*& pad : pads)
        pad = SDL_JoystickOpen(SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX,
                                                         SDL_CONTROLLER_BUTTON_MAX, 0));
    Application::Step();
    Application::Step();
    ASSERT_EQ(Input::Joysticks().size(), 2u);
    for (const int32_t framesBetween : {0, 1}) {
        SCOPED_TRACE(framesBetween);
        int32_t presses = 0;
        const auto run = [&](int32_t frames) {
            for (; frames > 0; --frames) {
                Application::Step();
                presses += Input::WentDown(Key::JoystickButton0);
            }
        };
        for (const bool isDown : {true, false}) {
            for (SDL_Joystick* pad : pads) {
                SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, isDown);
                SDL_JoystickUpdate();
                run(framesBetween);
            }
        }
        run(4);
        EXPECT_EQ(presses, 1);
        EXPECT_FALSE(Input::IsHeld(Key::JoystickButton0));
    }
    for (SDL_Joystick* pad : pads) {
        SDL_JoystickClose(pad);
        SDL_JoystickDetachVirtual(0);
    }
}

TEST_F(WindowTest, PadsVibrateForAWhile)
{
    SDL_VirtualJoystickDesc pad{.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION,
                                .type = SDL_JOYSTICK_TYPE_GAMECONTROLLER,
                                .naxes = SDL_CONTROLLER_AXIS_MAX,
                                .nbuttons = SDL_CONTROLLER_BUTTON_MAX};
    static bool isVibrating;
    static int success = 0;
    pad.Rumble = [](void*, Uint16 low, Uint16 high) {
        isVibrating = low != 0 && high != 0;
        return success;
    };
    const int index = SDL_JoystickAttachVirtualEx(&pad);

    // Newer versions of SDL take a 0 from a virtual pad for a failure.
    SDL_Joystick* joystick = SDL_JoystickOpen(index);
    if (SDL_JoystickRumble(joystick, 1, 1, 0) != 0)
        success = 1;
    SDL_JoystickClose(joystick);
    Application::Step();
    Application::Vibrate(20);
    EXPECT_TRUE(isVibrating);
    SDL_Delay(30);
    Application::Step();
    EXPECT_FALSE(isVibrating);
    SDL_JoystickDetachVirtual(index);
}

// Two people at one computer play at the same time, each in a window.
TEST_F(WindowTest, TwoWindowsShareThePads)
{
    struct Case {
        WindowSide side;
        std::string ofThree;
        std::string withAnotherFirst;
    };

    for (const Case& c : {Case{WindowSide::Middle, "012", "123"}, Case{WindowSide::Left, "02", "23"},
                          Case{WindowSide::Right, "1", "1"}}) {
        internal::CloseWindow();
        engine::SetFirstWindow({.side = c.side});
        Application::Start({});
        std::vector<SDL_Joystick*> pads;

        // Each pad holds a button of its own.
        const auto attach = [&] {
            pads.push_back(SDL_JoystickOpen(SDL_JoystickAttachVirtual(
                SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0)));
            Application::Step();
            SDL_JoystickSetVirtualButton(pads.back(), int(pads.size()) - 1, 1);
            Application::Step();
        };
        const auto held = [] {
            std::string buttons;
            for (int32_t i = 0; i < 10; ++i)
                if (Input::IsHeld(Key(int32_t(Key::JoystickButton0) + i)))
                    buttons += std::to_string(i);
            return buttons;
        };
        for (int32_t i = 0; i < 3; ++i)
            attach();
        EXPECT_EQ(held(), c.ofThree);
        EXPECT_EQ(Input::Joysticks().size(), c.ofThree.size());
        SDL_JoystickDetachVirtual(0);
        Application::Step();
        attach();
        EXPECT_EQ(held(), c.withAnotherFirst);
        for (SDL_Joystick* pad : pads)
            SDL_JoystickClose(pad);
    }
}

// The pad on the screen lets go of all skills when the focus is lost. In a duel, a gamepad may be holding one.
TEST_F(WindowTest, OnlyASingleWindowTellsThatItsFocusIsLost)
{
    int32_t losses = 0;
    const Subscription listens = Application::focusLost.Subscribe([&] { ++losses; });
    for (const WindowSide side : {WindowSide::Left, WindowSide::Right, WindowSide::Middle}) {
        engine::SetFirstWindow({.side = side});
        Tell(SDL_WINDOWEVENT_FOCUS_LOST);
        EXPECT_EQ(losses, side == WindowSide::Middle);
    }
}

// A window manager may refuse to resize a window.
TEST_F(WindowTest, APictureOfAnotherResolutionFillsTheWindow)
{
    const Device& screen = Application::Machine();
    const int32_t windowWidth = screen.width;
    const int32_t windowHeight = screen.height;
    Application::SetResolution(windowWidth / 2, windowHeight / 2, /*fullScreen=*/false);
    Application::Step();
    EXPECT_EQ(screen.width, windowWidth / 2);

    SDL_Event event{};
    event.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .state = SDL_PRESSED, .x = windowWidth};
    Tell(event);
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].position, (Vec2{float(screen.width), float(screen.height)}));
}

TEST_F(WindowTest, TheScreenFollowsItsSize)
{
    // A high window shows a picture of 4:3.
    SDL_SetWindowSize(OpenWindow(), 1080, 1920);
    Application::Step();
    EXPECT_EQ(Application::Machine().width, 1080);
    EXPECT_EQ(Application::Machine().height, 810);
    EXPECT_EQ(Application::Machine().safeArea.height, 810);
}

// Some count each return from the background against the player.
TEST_F(WindowTest, OnlyAMinimisedWindowComesBack)
{
    std::string told;
    const Subscription listens =
        Application::paused.Subscribe([&](bool isPaused) { told += isPaused ? "away " : "back "; });
    Tell(SDL_WINDOWEVENT_MAXIMIZED);
    Tell(SDL_WINDOWEVENT_RESTORED);
    EXPECT_EQ(told, "");
    Tell(SDL_WINDOWEVENT_MINIMIZED);
    Tell(SDL_WINDOWEVENT_RESTORED);
    EXPECT_EQ(told, "away back ");
}

// Newer versions of SDL only tell that some device has vanished. Older ones name the lost device, so there it is
// another.
TEST_F(WindowTest, SoundIsBackAlsoWhereSdlKeepsTheLostDeviceOpen)
{
    int32_t changes = 0;
    const Subscription listens = AudioSource::deviceChanged.Subscribe([&](bool) { ++changes; });
    const auto returnAfterLoss = [] {
        Tell(SDL_Event{.adevice = {.type = SDL_AUDIODEVICEREMOVED}});
        Tell(SDL_WINDOWEVENT_FOCUS_GAINED);
    };
    const int32_t changesOfLost = internal::IsLayerOverSdl3() ? 1 : 0;
    returnAfterLoss();
    EXPECT_EQ(changes, changesOfLost);

    // Closing a device that its server has suspended would take until it resumes.
    SDL_AudioDeviceID device = 1;
    while (!Mixer::IsDevice(device))
        ++device;
    SDL_PauseAudioDevice(device, 1);
    SDL_Delay(600);
    EXPECT_FALSE(Mixer::IsPlaying());
    returnAfterLoss();
    EXPECT_EQ(changes, changesOfLost);

    // In a pause of the game, no device asks for sound.
    Mixer::Pause(true);
    EXPECT_TRUE(Mixer::IsPlaying());
    Mixer::Pause(false);
    EXPECT_TRUE(Mixer::IsPlaying());
}

// A sound server that has been restarted tells of no device.
TEST_F(WindowTest, LostSoundIsBackForWhoReturnsToIt)
{
    Mixer::Close();
    Tell(SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_TRUE(Mixer::IsOpen());

    // While the server is away, SDL would choose another driver or none.
    Application::Step();
    Mixer::Close();
    setenv("SDL_AUDIODRIVER", "none", 1);
    Tell(SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_TRUE(Mixer::IsOpen());
}

TEST_F(WindowTest, AProgramThatRestsInTheBackgroundCanBeClosed)
{
    Application::Machine().runsInBackground = false;
    Tell(SDL_WINDOWEVENT_MINIMIZED);
    SDL_Event close{};
    close.type = SDL_QUIT;
    SDL_PushEvent(&close);
    EXPECT_EQ(Application::Run(), 0);
}

TEST(Application, EndsRegularlyWhenASignalAsksForIt)
{
    Application::Start({.headless = true});
    bool hasQuit = false;
    const Subscription listens = Application::quitting.Subscribe([&] { hasQuit = true; });
    World::Post([] { std::raise(SIGTERM); });
    EXPECT_EQ(Application::Run(), 0);
    EXPECT_TRUE(hasQuit);
    for (const int each : {SIGINT, SIGHUP})
        std::signal(each, SIG_DFL);
}

// This is what the display's library does when the display is lost.
TEST(Application, AnExitInAFrameLeavesTheStaticsToTheThreads)
{
    const auto end = [] {
        Application::Start({.headless = true});
        World::Post([] { std::exit(0); });
        Application::Run();
    };
    EXPECT_EXIT(end(), testing::ExitedWithCode(1), "") << "0 would mean that they were destroyed";
}

// A player may have set the driver to smooth the edges in all programs. Then every window has samples.
TEST(WindowPictureTest, AWindowWithSamplesShowsThePictureBetweenItsBars)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, 1);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, 4);
    Application::Reset();
    Application::Start({});
    FramePainter* painter = WindowPainter();
    ASSERT_TRUE(painter);
    const float width = Application::Machine().width;
    const float height = Application::Machine().height;
    Transform* canvas = AddCanvas()->transform;
    AddAt<Image>(canvas, {0, 0, width, height / 2})->color = {1, 0, 0, 1};
    AddAt<Image>(canvas, {0, height / 2, width, height / 2})->color = {0, 0, 1, 1};
    Application::Step();

    painter->ShowInWindow({width, height}, {0, 100, width, height - 200});
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    GLint samples = 0;
    glGetIntegerv(GL_SAMPLES, &samples);
    EXPECT_EQ(samples, 4);
    const auto colorAt = [&](float y) {
        uint32_t color = 0;
        glReadPixels(GLint(width / 2), GLint(y), 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &color);
        return color & 0xffffff;
    };
    EXPECT_EQ(colorAt(50), 0u);
    EXPECT_EQ(colorAt(150), 0x0000ffu);
    EXPECT_EQ(colorAt(height - 150), 0xff0000u);
    EXPECT_EQ(colorAt(height - 50), 0u);

    internal::CloseWindow();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    unsetenv("SDL_VIDEODRIVER");
    unsetenv("SDL_AUDIODRIVER");
    Application::Machine() = {};
}
