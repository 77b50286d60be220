#include "engine/display/Keyboard.h"

#include <algorithm>

namespace engine {
namespace {
struct KeyPair {
    SDL_Keycode sdl;
    Key key;
};

constexpr KeyPair OtherKeys[] = {{SDLK_KP_PERIOD, Key::KeypadPeriod},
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
} // namespace

bool WritesLatin()
{
    constexpr SDL_Keycode FirstBeyondAscii = 0x80;
    return SDL_GetKeyFromScancode(SDL_SCANCODE_S) < FirstBeyondAscii;
}

Key KeyOf(const SDL_Keysym& pressed, bool writesLatin)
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

    // The others are numbered alike.
    const SDL_Scancode place = pressed.scancode;
    const bool isLetter = place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z;
    const bool isNamed = code < int32_t(Key::Keypad0) && std::ranges::binary_search(Input::AllKeys(), Key(code));
    if (isNamed && (writesLatin || !isLetter))
        return Key(code);
    if (isLetter)
        return Key(int32_t(Key::A) + place - SDL_SCANCODE_A);
    if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_9)
        return Key(int32_t(Key::Alpha0) + 1 + place - SDL_SCANCODE_1);
    return place == SDL_SCANCODE_0 ? Key::Alpha0 : Key::None;
}
} // namespace engine
