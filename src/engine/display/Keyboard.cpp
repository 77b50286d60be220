#include "engine/display/Keyboard.h"

#include "engine/display/x11/XKeyboard.h"
#include "engine/system/KeyboardLayout.h"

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
                                 {SDLK_LGUI, Key::LeftWindows},
                                 {SDLK_RGUI, Key::RightWindows}};

// Keys of letters, digits and signs that SDL numbers in a row. It has two numbers for the backslash.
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
} // namespace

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

void ReadKeyboardLayout()
{
    KeyboardLayout::Put(XKeyboard::IsOpen() ? XKeyboard::Read() : ReadFromSdl());
}

void FollowKeyboardLayout()
{
    if (XKeyboard::HasChanged())
        ReadKeyboardLayout();
}
} // namespace engine
