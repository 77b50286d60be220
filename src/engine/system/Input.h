#pragma once
#include "engine/math/Math.h"

namespace engine {
enum class Key : int32_t { // letters and digits are their lower-case characters: Key('a')
    None = 0,
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Pause = 19,
    Escape = 27,
    Space = 32,
    Quote = 39,
    Plus = 43,
    Comma,
    Minus,
    Period,
    Slash,
    Alpha0 = 48,
    Alpha9 = 57,
    Semicolon = 59,
    Equals = 61,
    LeftBracket = 91,
    Backslash,
    RightBracket,
    BackQuote = 96,
    A = 97,
    Z = 122,
    Delete = 127,
    Keypad0 = 256,
    Keypad9 = 265,
    KeypadPeriod,
    KeypadDivide,
    KeypadMultiply,
    KeypadMinus,
    KeypadPlus,
    KeypadEnter,
    KeypadEquals,
    UpArrow = 273,
    DownArrow,
    RightArrow,
    LeftArrow,
    Insert,
    Home,
    End,
    PageUp,
    PageDown,
    F1 = 282,
    F15 = 296,
    Numlock = 300,
    CapsLock,
    ScrollLock,
    RightShift,
    LeftShift,
    RightControl,
    LeftControl,
    RightAlt,
    LeftAlt,
    LeftWindows = 311,
    RightWindows,
    Mouse0 = 323,
    Mouse6 = 329,
    JoystickButton0 = 330,
    JoystickButton19 = 349,
    Joystick1Button0 = 350,
    Joystick1Button19 = 369
};

struct Touch {
    enum class Phase { Began, Moved, Stationary, Ended, Cancelled } phase = Phase::Began;
    int32_t finger = 0;
    Vec2 position, delta; // pixels from the bottom left
};

struct Input {
    static bool IsHeld(Key key);
    static bool WentDown(Key key);
    static bool WentUp(Key key);
    static bool AnyWentDown();
    static float Axis(std::string_view name);    // -1 to 1; unknown: 0
    static const std::vector<Touch>& Touches();  // the mouse is a finger
    static std::vector<std::string> Joysticks(); // names of the connected ones; may be empty texts
    static std::string NameOf(Key key);
    static const std::vector<Key>& AllKeys();
    // Hands for tests and remote control: as if a device had done it, from the next frame on.
    static void PutKey(Key key, bool held);
    static void PutAxis(std::string_view name, float value);
    static void PutTouch(int32_t finger, Vec2 position, bool down);
    static void PutJoysticks(std::vector<std::string> names);
};
} // namespace engine
