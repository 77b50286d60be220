#include "engine/system/Input.h"

#include "engine/base/Reset.h"
#include "engine/base/Systems.h"
#include "engine/display/Window.h"
#include "engine/system/Application.h"
#include "engine/system/KeyboardLayout.h"
#include "engine/system/SystemInternal.h"

#include <bitset>

namespace engine {
namespace {
constexpr int32_t KeyCount = int32_t(Key::Joystick1Button19) + 1;

// What devices and `Put…` have told. A frame takes one change of each key and finger: a press and its release within
// one frame are seen in two.
struct KeyChange {
    Key key = Key::None;
    bool held = false;
};

struct TouchChange {
    int32_t finger = 0;
    Vec2 position;
    bool down = false;
};

struct InputState {
    std::vector<KeyChange> keyChanges;
    std::vector<TouchChange> touchChanges;
    std::vector<internal::Stroke> nextStrokes;
    std::map<std::string, float, std::less<>> nextAxes, axes;
    std::optional<std::vector<std::string>> nextJoysticks;
    std::vector<std::string> joysticks;

    std::bitset<KeyCount> held, wentDown, wentUp;
    std::vector<Touch> touches;
    internal::Typed typed;
};

InputState s_state;
const bool s_resetsInput = OnReset([] { s_state = {}; }, true);

bool IsKey(Key key)
{
    return int32_t(key) > 0 && int32_t(key) < KeyCount;
}

// Whether the key is down after all changes that were told so far.
bool IsDown(Key key)
{
    const auto last = std::find_if(s_state.keyChanges.rbegin(), s_state.keyChanges.rend(),
                                   [&](const KeyChange& change) { return change.key == key; });
    return last == s_state.keyChanges.rend() ? s_state.held[size_t(key)] : last->held;
}

void TakeKeys()
{
    s_state.wentDown.reset();
    s_state.wentUp.reset();
    std::vector<KeyChange> later;
    std::bitset<KeyCount> waiting; // keys whose next changes belong to later frames
    for (const KeyChange& change : s_state.keyChanges) {
        const auto key = size_t(change.key);
        if (waiting[key] || (s_state.wentDown | s_state.wentUp)[key]) {
            waiting.set(key);
            later.push_back(change);
        } else {
            s_state.held[key] = change.held;
            (change.held ? s_state.wentDown : s_state.wentUp).set(key);
        }
    }
    s_state.keyChanges.assign(later.begin(), later.end());
}

// The next state of a finger; false when it has to wait for the next frame.
bool Take(const TouchChange& change, std::vector<Touch>& touches)
{
    const auto known = std::ranges::find(touches, change.finger, &Touch::finger);
    if (known == touches.end()) {
        if (change.down)
            touches.push_back({Touch::Phase::Began, change.finger, change.position, {}});
        return true;
    }
    const bool isMove = change.down && known->phase == Touch::Phase::Moved;
    if (known->phase != Touch::Phase::Stationary && !isMove)
        return false;
    const Vec2 moved = change.position - known->position;
    if (change.down && moved == Vec2{})
        return true;
    known->phase = change.down ? Touch::Phase::Moved : Touch::Phase::Ended;
    known->position = change.position;
    known->delta = known->delta + moved;
    return true;
}

void TakeTouches()
{
    std::erase_if(s_state.touches, [](const Touch& touch) { return touch.phase == Touch::Phase::Ended; });
    for (Touch& touch : s_state.touches) {
        touch.phase = Touch::Phase::Stationary;
        touch.delta = {};
    }
    std::vector<TouchChange> later;
    for (const TouchChange& change : s_state.touchChanges) {
        const bool waits = std::ranges::find(later, change.finger, &TouchChange::finger) != later.end();
        if (waits || !Take(change, s_state.touches))
            later.push_back(change);
    }
    s_state.touchChanges.assign(later.begin(), later.end());
}

// `count` keys in a row; several are numbered.
struct KeyName {
    Key first;
    std::string_view name;
    int32_t count = 1;
};

// In the order of their numbers. Letters bear their capital.
constexpr KeyName KeyNames[] = {{Key::None, "None"},
                                {Key::Backspace, "Backspace"},
                                {Key::Tab, "Tab"},
                                {Key::Return, "Return"},
                                {Key::Pause, "Pause"},
                                {Key::Escape, "Escape"},
                                {Key::Space, "Space"},
                                {Key::Quote, "Quote"},
                                {Key::Plus, "Plus"},
                                {Key::Comma, "Comma"},
                                {Key::Minus, "Minus"},
                                {Key::Period, "Period"},
                                {Key::Slash, "Slash"},
                                {Key::Alpha0, "Alpha", 10},
                                {Key::Semicolon, "Semicolon"},
                                {Key::Less, "Less"},
                                {Key::Equals, "Equals"},
                                {Key::LeftBracket, "LeftBracket"},
                                {Key::Backslash, "Backslash"},
                                {Key::RightBracket, "RightBracket"},
                                {Key::Underscore, "Underscore"},
                                {Key::BackQuote, "BackQuote"},
                                {Key::A, "", 26},
                                {Key::Pipe, "Pipe"},
                                {Key::Delete, "Delete"},
                                {Key::Keypad0, "Keypad", 10},
                                {Key::KeypadPeriod, "KeypadPeriod"},
                                {Key::KeypadDivide, "KeypadDivide"},
                                {Key::KeypadMultiply, "KeypadMultiply"},
                                {Key::KeypadMinus, "KeypadMinus"},
                                {Key::KeypadPlus, "KeypadPlus"},
                                {Key::KeypadEnter, "KeypadEnter"},
                                {Key::KeypadEquals, "KeypadEquals"},
                                {Key::UpArrow, "UpArrow"},
                                {Key::DownArrow, "DownArrow"},
                                {Key::RightArrow, "RightArrow"},
                                {Key::LeftArrow, "LeftArrow"},
                                {Key::Insert, "Insert"},
                                {Key::Home, "Home"},
                                {Key::End, "End"},
                                {Key::PageUp, "PageUp"},
                                {Key::PageDown, "PageDown"},
                                {Key::F1, "F", 15},
                                {Key::Numlock, "Numlock"},
                                {Key::CapsLock, "CapsLock"},
                                {Key::ScrollLock, "ScrollLock"},
                                {Key::RightShift, "RightShift"},
                                {Key::LeftShift, "LeftShift"},
                                {Key::RightControl, "RightControl"},
                                {Key::LeftControl, "LeftControl"},
                                {Key::RightAlt, "RightAlt"},
                                {Key::LeftAlt, "LeftAlt"},
                                {Key::LeftWindows, "LeftWindows"},
                                {Key::RightWindows, "RightWindows"},
                                {Key::Mouse0, "Mouse", 7},
                                {Key::JoystickButton0, "JoystickButton", 20},
                                {Key::Joystick1Button0, "Joystick1Button", 20}};
} // namespace

bool Input::IsHeld(Key key)
{
    return IsKey(key) && s_state.held[size_t(key)];
}

bool Input::WentDown(Key key)
{
    return IsKey(key) && s_state.wentDown[size_t(key)];
}

bool Input::WentUp(Key key)
{
    return IsKey(key) && s_state.wentUp[size_t(key)];
}

bool Input::AnyWentDown()
{
    return s_state.wentDown.any();
}

float Input::Axis(std::string_view name)
{
    const auto axis = s_state.axes.find(name);
    return axis == s_state.axes.end() ? 0 : axis->second;
}

const std::vector<Touch>& Input::Touches()
{
    return s_state.touches;
}

std::vector<std::string> Input::Joysticks()
{
    return s_state.joysticks;
}

std::string Input::NameOf(Key key)
{
    for (const KeyName& each : KeyNames) {
        const int32_t place = int32_t(key) - int32_t(each.first);
        if (place < 0 || place >= each.count)
            continue;
        if (each.first == Key::A)
            return {char('A' + place)};
        if (each.count == 1)
            return std::string(each.name);
        return fmt::format("{}{}", each.name, each.first == Key::F1 ? place + 1 : place);
    }
    return std::to_string(int32_t(key));
}

const std::vector<Key>& Input::AllKeys()
{
    static const std::vector<Key> all = [] {
        std::vector<Key> keys;
        for (const KeyName& each : KeyNames)
            for (int32_t i = 0; i < each.count; ++i)
                keys.push_back(Key(int32_t(each.first) + i));
        return keys;
    }();
    return all;
}

void Input::PutKey(Key key, bool held)
{
    if (!IsKey(key) || IsDown(key) == held)
        return;
    s_state.keyChanges.push_back({key, held});
    const bool isOnKeyboard = key < Key::Mouse0;
    if (held && isOnKeyboard)
        s_state.nextStrokes.push_back({.key = KeyboardLayout::Current().WrittenBy(key),
                                       .withControl = IsDown(Key::LeftControl) || IsDown(Key::RightControl)});
}

void Input::PutAxis(std::string_view name, float value)
{
    s_state.nextAxes.insert_or_assign(std::string(name), std::clamp(value, -1.0f, 1.0f));
}

void Input::PutTouch(int32_t finger, Vec2 position, bool down)
{
    s_state.touchChanges.push_back({finger, position, down});
}

void Input::PutJoysticks(std::vector<std::string> names)
{
    s_state.nextJoysticks = std::move(names);
}

bool internal::IsChanging(Key key)
{
    return std::ranges::find(s_state.keyChanges, key, &KeyChange::key) != s_state.keyChanges.end();
}

void internal::PutText(std::string text)
{
    s_state.nextStrokes.push_back({.text = std::move(text)});
}

void internal::PutComposedText(std::string text)
{
    s_state.nextStrokes.push_back({.text = std::move(text), .isComposed = true});
}

void internal::PutComposedTextBeforeKey(std::string text)
{
    std::vector<Stroke>& strokes = s_state.nextStrokes;
    const auto isKey = [](const Stroke& stroke) { return stroke.key != Key::None; };
    const auto lastKey = std::find_if(strokes.rbegin(), strokes.rend(), isKey);
    strokes.insert(lastKey == strokes.rend() ? strokes.end() : lastKey.base() - 1,
                   {.text = std::move(text), .isComposed = true});
}

void internal::PutUnfinishedText(std::string text)
{
    s_state.nextStrokes.push_back({.text = std::move(text), .isComposed = true, .isUnfinished = true});
}

internal::Typed& internal::TypedNow()
{
    return s_state.typed;
}

void ReadInput()
{
    ReadWindow();
    TakeKeys();
    TakeTouches();
    s_state.typed.strokes = std::exchange(s_state.nextStrokes, {});
    s_state.axes = s_state.nextAxes;
    if (s_state.nextJoysticks)
        s_state.joysticks = *std::exchange(s_state.nextJoysticks, {});
}

// The wheel holds for one frame, also when a test put it there before it.
void ForgetWheel()
{
    s_state.typed.wheel = {};
}
} // namespace engine
