// This source has a folder of its own because those of a folder are compiled as one unit, where Xlib's macros, such as
// None, would break the others.
#include "engine/display/x11/XKeyboard.h"

#include <memory>
#include <string_view>
#include <utility>

#include <xkbcommon/xkbcommon.h>

// The engine has names of its own that are the same as two of Xlib's.
#define Display XDisplay
#define Font XFont
#include <X11/XKBlib.h>
#undef Display
#undef Font

namespace engine {
namespace {
// Keys that lie side by side have codes in a row. PC keyboards have the same codes on every X server.
// Keyboard.cpp lists the same keys, and the digits, by SDL's numbers. A new key belongs in both lists.
struct KeyRow {
    KeyCode firstCode;
    std::string_view keys;
};

constexpr KeyRow KeyRows[] = {
    {20, "-="}, {24, "qwertyuiop[]"}, {38, "asdfghjkl;'`"}, {51, "\\zxcvbnm,./"}, {94, "<"}, {97, "_"}, {132, "|"}};

// The accents of the dead keys, from XKB_KEY_dead_grave on.
constexpr std::u32string_view Accents = U"`´^~¯˘˙¨˚˝ˇ¸˛";

XDisplay* s_display = nullptr;

// For a key that writes nothing, this is no printable character.
char32_t CharacterOf(KeySym symbol)
{
    const KeySym accent = symbol - XKB_KEY_dead_grave;
    if (accent < Accents.size())
        return Accents[accent];

    // This Japanese key switches the width of letters.
    return symbol == XKB_KEY_Zenkaku_Hankaku ? U'半' : xkb_keysym_to_utf32(xkb_keysym_t(symbol));
}

// A group is one of the player's layouts.
KeyboardLayout ReadGroup(XkbDescPtr keyboard, int32_t group)
{
    KeyboardLayout layout;
    for (const KeyRow& row : KeyRows) {
        for (size_t i = 0; i < row.keys.size(); ++i) {
            unsigned usedModifiers = 0;
            KeySym symbol = NoSymbol;
            XkbTranslateKeyCode(keyboard, KeyCode(row.firstCode + i), XkbBuildCoreState(0, group), &usedModifiers,
                                &symbol);
            if (const char32_t character = CharacterOf(symbol); character > U' ')
                layout.written[Key(row.keys[i])] = character;
        }
    }
    return layout;
}
} // namespace

void XKeyboard::Open()
{
    constexpr KeyCode ReturnCode = 36;
    Close();
    s_display = XkbOpenDisplay(nullptr, nullptr, nullptr, nullptr, nullptr, nullptr);
    if (!s_display)
        return;
    if (XkbKeycodeToKeysym(s_display, ReturnCode, 0, 0) != XKB_KEY_Return)
        return Close();
    constexpr unsigned LayoutEvents = XkbNewKeyboardNotifyMask | XkbMapNotifyMask;
    XkbSelectEvents(s_display, XkbUseCoreKbd, LayoutEvents, LayoutEvents);
    XkbSelectEventDetails(s_display, XkbUseCoreKbd, XkbStateNotify, XkbGroupStateMask, XkbGroupStateMask);
}

void XKeyboard::Close()
{
    if (s_display)
        XCloseDisplay(std::exchange(s_display, nullptr));
}

bool XKeyboard::IsOpen()
{
    return s_display;
}

bool XKeyboard::HasChanged()
{
    // The server sends no other events than those about the layout.
    bool hasChanged = false;
    while (s_display && XPending(s_display) > 0) {
        XEvent event;
        XNextEvent(s_display, &event);
        hasChanged = true;
    }
    return hasChanged;
}

KeyboardLayout XKeyboard::Read()
{
    XkbStateRec state{};
    XkbGetState(s_display, XkbUseCoreKbd, &state);
    const auto free = [](XkbDescPtr keyboard) { XkbFreeKeyboard(keyboard, 0, True); };
    const std::unique_ptr<XkbDescRec, decltype(free)> keyboard(
        XkbGetMap(s_display, XkbAllClientInfoMask, XkbUseCoreKbd), free);
    if (!keyboard)
        return {};
    const KeyboardLayout current = ReadGroup(keyboard.get(), state.group);
    for (int32_t group = 0; group < XkbNumKbdGroups && !current.WritesLatin(); ++group)
        if (const KeyboardLayout other = ReadGroup(keyboard.get(), group); other.WritesLatin())
            return other;
    return current;
}
} // namespace engine
