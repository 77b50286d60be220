#pragma once
#include "engine/math/Math.h"

namespace engine {
// A key of the keyboard, or a button of the mouse or a gamepad. Letters and digits are their lower-case characters,
// such as Key('a'). Of a numbered range, such as F1 to F15, only the first and the last have a name here.
//
// Keys of letters, digits and signs are places, also known as physical keys: Key('q') is the one where a US keyboard
// has Q, whatever it writes. Three keys that a US keyboard lacks are named Less, beside the left Shift, Underscore,
// beside the right one, and Pipe, beside Backspace.
//
// All gamepads press the same buttons: JoystickButton0 to 9 are A, B, X, Y, L1, R1, L2, R2, the left and the right
// stick. No device presses those of Joystick1.
enum class Key : int32_t {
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
    Less,
    Equals,
    LeftBracket = 91,
    Backslash,
    RightBracket,
    Underscore = 95,
    BackQuote,
    A = 97,
    Z = 122,
    Pipe = 124,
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

// A finger on the screen, as of this frame.
struct Touch {
    // Nothing sets Cancelled.
    enum class Phase { Began, Moved, Stationary, Ended, Cancelled };

    Phase phase = Phase::Began;

    // The finger keeps this number from Began to Ended.
    int32_t finger = 0;

    // The position is in pixels from the bottom left of the screen.
    Vec2 position;

    // How far the finger has moved since the last frame, in pixels.
    Vec2 delta;
};

// The keyboard, the mouse, touches and gamepads. They are read once, at the start of a frame, and stay the same
// throughout it. No press is lost: a press and its release between two frames show in two frames, one after the other.
struct Input {
    static bool IsHeld(Key key);

    // These are true for one whole frame. A frame may have no fixed step or several, so a fixed step that asks may
    // miss a press or see it twice.
    static bool WentDown(Key key);
    static bool WentUp(Key key);
    static bool AnyWentDown();

    // Returns a value from -1 to 1, or 0 for an unknown axis. Gamepads move only "Axis5" and "Axis6", with the cross or
    // the left stick. Right and up are positive.
    static float Axis(std::string_view name);

    // The fingers that are down, and those that were lifted in this frame. The mouse counts as a finger.
    // The list changes at the start of the next frame.
    static const std::vector<Touch>& Touches();

    // The names of the connected gamepads. A name may be empty.
    static std::vector<std::string> Joysticks();

    // Returns a name such as "A", "Alpha1" or "F5". A value that is no key gives its number.
    static std::string NameOf(Key key);

    // Every key that has a name, Key::None included, in ascending order.
    static const std::vector<Key>& AllKeys();

    // These inject input as if it came from a device, for tests and remote control. It shows from the next frame on,
    // and holds until it is changed again.
    static void PutKey(Key key, bool held);
    static void PutAxis(std::string_view name, float value);
    static void PutTouch(int32_t finger, Vec2 position, bool down);
    static void PutJoysticks(std::vector<std::string> names);
};
} // namespace engine
