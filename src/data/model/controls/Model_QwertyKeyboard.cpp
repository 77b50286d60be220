#include "data/model/controls/Model_QwertyKeyboard.h"

#include "core/ids/controls.h"

std::span<const KeyCode> Model_QwertyKeyboard::GetKeyCodeList(int32_t line)
{
    using enum KeyCode;
    static constexpr KeyCode functionRow[] = {Escape, F1, F2,  F3,  F4,  F5,    F6,         F7,
                                              F8,     F9, F10, F11, F12, Print, ScrollLock, Pause};
    static constexpr KeyCode digitRow[] = {
        BackQuote, Alpha1, Alpha2,    Alpha3, Alpha4, Alpha5, Alpha6,  Alpha7,       Alpha8,         Alpha9,     Alpha0,
        Minus,     Equals, Backspace, Insert, Home,   PageUp, Numlock, KeypadDivide, KeypadMultiply, KeypadMinus};
    static constexpr KeyCode upperRow[] = {
        Tab,          Q,         W,      E,   R,        T,       Y,       U,       I,         O, P, LeftBracket,
        RightBracket, Backslash, Delete, End, PageDown, Keypad7, Keypad8, Keypad9, KeypadPlus};
    static constexpr KeyCode homeRow[] = {CapsLock, A, S,         D,     F,      G,       H,       J,
                                          K,        L, Semicolon, Quote, Return, Keypad4, Keypad5, Keypad6};
    static constexpr KeyCode lowerRow[] = {LeftShift, Z,       X,       C,       V,          B,
                                           N,         M,       Comma,   Period,  Slash,      RightShift,
                                           UpArrow,   Keypad1, Keypad2, Keypad3, KeypadEnter};
    static constexpr KeyCode spaceRow[] = {LeftControl,  LeftWindows, LeftAlt,   Space,      RightAlt, RightWindows,
                                           RightControl, LeftArrow,   DownArrow, RightArrow, Keypad0,  KeypadPeriod};
    static constexpr std::span<const KeyCode> rows[RowCount] = {functionRow, digitRow, upperRow,
                                                                homeRow,     lowerRow, spaceRow};
    return line >= 0 && line < RowCount ? rows[line] : std::span<const KeyCode>();
}

Vec2 Model_QwertyKeyboard::GetFlexibleSize(KeyCode keyCode)
{
    using enum KeyCode;
    switch (keyCode) {
    case Tab:
    case Backslash: return {1.5f, 1};
    case Backspace:
    case Return:
    case Keypad0:
    case CapsLock: return {2, 1};
    case LeftShift:
    case RightShift: return {2.5f, 1};
    case Space: return {9, 1};
    case KeypadPlus:
    case KeypadEnter: return {1, 2};
    default: return {1, 1};
    }
}

Vec2 Model_QwertyKeyboard::GetSpacingArea(KeyCode keyCode)
{
    using enum KeyCode;
    switch (keyCode) {
    case F5:
    case F9:
    case Print:
    case Insert:
    case Delete:
    case LeftArrow:
    case Numlock:
    case Keypad7:
    case Keypad0: return {0.5f, 0};
    case F1: return {1, 0};
    case UpArrow:
    case Keypad1: return {1.5f, 0};
    case Keypad4: return {4, 0};
    default: return {0, 0};
    }
}
