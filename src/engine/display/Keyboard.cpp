#include "engine/display/Keyboard.h"

#include "engine/display/x11/XKeyboard.h"
#include "engine/system/KeyboardLayout.h"
#include "engine/system/SystemInternal.h"

#include <algorithm>
#include <map>
#include <utility>

#include <SDL_video.h>

namespace engine {
namespace {
struct KeyPair {
    SDL_Keycode sdl;
    Key key;
};

constexpr KeyPair OtherKeys[] = {{SDLK_BACKSPACE, Key::Backspace},
                                 {SDLK_TAB, Key::Tab},
                                 {SDLK_RETURN, Key::Return},
                                 {SDLK_ESCAPE, Key::Escape},
                                 {SDLK_SPACE, Key::Space},
                                 {SDLK_DELETE, Key::Delete},
                                 {SDLK_KP_PERIOD, Key::KeypadPeriod},
                                 {SDLK_KP_DIVIDE, Key::KeypadDivide},
                                 {SDLK_KP_MULTIPLY, Key::KeypadMultiply},
                                 {SDLK_KP_MINUS, Key::KeypadMinus},
                                 {SDLK_KP_PLUS, Key::KeypadPlus},
                                 {SDLK_KP_ENTER, Key::KeypadEnter},
                                 {SDLK_KP_EQUALS, Key::KeypadEquals},
                                 {SDLK_KP_0, Key::Keypad0},
                                 {SDLK_UP, Key::UpArrow},
                                 {SDLK_DOWN, Key::DownArrow},
                                 {SDLK_RIGHT, Key::RightArrow},
                                 {SDLK_LEFT, Key::LeftArrow},
                                 {SDLK_INSERT, Key::Insert},
                                 {SDLK_HOME, Key::Home},
                                 {SDLK_END, Key::End},
                                 {SDLK_PAGEUP, Key::PageUp},
                                 {SDLK_PAGEDOWN, Key::PageDown},
                                 {SDLK_PAUSE, Key::Pause},
                                 {SDLK_NUMLOCKCLEAR, Key::Numlock},
                                 {SDLK_CAPSLOCK, Key::CapsLock},
                                 {SDLK_SCROLLLOCK, Key::ScrollLock},
                                 {SDLK_RSHIFT, Key::RightShift},
                                 {SDLK_LSHIFT, Key::LeftShift},
                                 {SDLK_RCTRL, Key::RightControl},
                                 {SDLK_LCTRL, Key::LeftControl},
                                 {SDLK_RALT, Key::RightAlt},
                                 {SDLK_LALT, Key::LeftAlt},
                                 // Newer versions of SDL call AltGr the mode key.
                                 {SDLK_MODE, Key::RightAlt},
                                 {SDLK_LGUI, Key::LeftWindows},
                                 {SDLK_RGUI, Key::RightWindows}};

// Keys of letters, digits and signs that SDL numbers in a row. It has two numbers for the backslash.
// XKeyboard.cpp lists the same keys without the digits. A new key belongs in both lists.
struct KeyRow {
    int32_t firstPlace;
    std::string_view keys;
};

constexpr KeyRow KeyRows[] = {{SDL_SCANCODE_A, "abcdefghijklmnopqrstuvwxyz1234567890"},
                              {SDL_SCANCODE_MINUS, "-=[]\\\\;'`,./"},
                              {SDL_SCANCODE_NONUSBACKSLASH, "<"},
                              {SDL_SCANCODE_INTERNATIONAL1, "_"},
                              {SDL_SCANCODE_INTERNATIONAL3, "|"}};

KeyboardLayout ReadFromSdl()
{
    // The sign for an accent on whatever letter follows: SDL doesn't tell which one a dead key writes.
    constexpr char32_t AnyAccent = U'◌';
    KeyboardLayout layout;
    for (const KeyRow& row : KeyRows) {
        for (size_t i = 0; i < row.keys.size(); ++i) {
            const auto key = Key(row.keys[i]);
            const SDL_Keycode code = SDL_GetKeyFromScancode(SDL_Scancode(row.firstPlace + i));
            if (code > SDLK_SPACE && (key < Key::Alpha0 || key > Key::Alpha9))
                layout.written.emplace(key, code & SDLK_SCANCODE_MASK ? AnyAccent : char32_t(code));
        }
    }
    return layout;
}

// Keys of letters, digits and signs go by their place, and all others by what they do: a player may have made his Caps
// Lock a second Escape. Key::None is one that has no name.
Key KeyOf(const SDL_Keysym& pressed)
{
    const SDL_Keycode code = pressed.sym;
    if (code >= SDLK_F1 && code <= SDLK_F12)
        return Key(int32_t(Key::F1) + code - SDLK_F1);
    if (code >= SDLK_F13 && code <= SDLK_F15)
        return Key(int32_t(Key::F1) + 12 + code - SDLK_F13);
    if (code >= SDLK_KP_1 && code <= SDLK_KP_9)
        return Key(int32_t(Key::Keypad0) + 1 + code - SDLK_KP_1);
    for (const KeyPair& pair : OtherKeys)
        if (pair.sdl == code)
            return pair.key;
    for (const KeyRow& row : KeyRows)
        if (const size_t place = pressed.scancode - row.firstPlace; place < row.keys.size())
            return Key(row.keys[place]);
    return Key::None;
}

// The keys that are down, by their places. A layout that changes meanwhile may give such a place another key, whose
// release would leave the first one down for good.
std::map<SDL_Scancode, Key> s_keysDown;

// Whether the key that went down last may still write something. Once a key is let go, a text comes from an input
// method, which hides its keys.
bool s_isKeyWriting = false;

// Whether Control was down then.
bool s_isShortcut = false;

Key PressedKey(const SDL_Keysym& pressed)
{
    return s_keysDown.try_emplace(pressed.scancode, KeyOf(pressed)).first->second;
}

Key ReleasedKey(const SDL_Keysym& released)
{
    const auto pressed = s_keysDown.extract(released.scancode);
    return pressed ? pressed.mapped() : KeyOf(released);
}

bool WritesNothing(Key key)
{
    constexpr Key Silent[] = {Key::Return, Key::KeypadEnter, Key::LeftArrow, Key::RightArrow,
                              Key::Home,   Key::End,         Key::Delete};
    const bool isModifier = key >= Key::RightShift && key <= Key::LeftAlt;
    return isModifier || std::ranges::find(Silent, key) != std::end(Silent);
}
} // namespace

void OpenKeyboard()
{
    if (SDL_GetCurrentVideoDriver() != std::string_view("x11"))
        return;
    XKeyboard::Open();
    ReadKeyboardLayout();
}

void CloseKeyboard()
{
    XKeyboard::Close();
    s_keysDown.clear();
}

void ReadKeyboardLayout()
{
    // On Wayland, SDL may take any keyboard for a US one until the window has the focus, and even tell of that layout.
    if (XKeyboard::IsOpen())
        KeyboardLayout::Put(XKeyboard::Read());
    else if (!KeyboardLayout::Current().written.empty() || SDL_GetKeyboardFocus())
        KeyboardLayout::Put(ReadFromSdl());
}

void FollowKeyboardLayout()
{
    if (KeyboardLayout::Current().written.empty() || XKeyboard::HasChanged())
        ReadKeyboardLayout();
}

void TakeKey(const SDL_KeyboardEvent& event, bool isTyping)
{
    const bool isDown = event.type == SDL_KEYDOWN;
    const Key key = isDown ? PressedKey(event.keysym) : ReleasedKey(event.keysym);
    s_isKeyWriting = isDown && !WritesNothing(key);
    if (isDown)
        s_isShortcut = event.keysym.mod & KMOD_CTRL;
    if (event.repeat && (!isTyping || internal::IsChanging(key)))
        return;
    if (event.repeat)
        Input::PutKey(key, false);
    Input::PutKey(key, isDown);
}

void TakeTypedText(const char* text, bool isInOrder)
{
    const bool isComposed = !std::exchange(s_isKeyWriting, false);
    if (isComposed && isInOrder)
        internal::PutComposedText(text);
    else if (isComposed)
        internal::PutComposedTextBeforeKey(text);
    else if (!s_isShortcut) // A Russian keyboard writes a letter even with Control.
        internal::PutText(text);
}
} // namespace engine
