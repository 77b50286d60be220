#include "battle/ui/keys/KeyProfiles.h"

#include "core/ids/controls.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/tables/system/ConfigTable.h"
#include "engine/system/Input.h"

#include <algorithm>
#include <map>

#include <fmt/format.h>

namespace key_profiles {
using GameData::KeyData;
using Action = KeySettingType;
using Axis = KeyAxisType;
using Defaults = std::map<Action, IKeyProfile::Slots>;

// What the two directions of an axis are called.
struct AxisName {
    std::string_view positive;
    std::string_view negative;
};

constexpr Action AllActions[] = {
    Action::Up,           Action::Down,           Action::Left,       Action::Right,       Action::Guard,
    Action::Roll,         Action::HelpKeySetting, Action::Combo,      Action::SkillA,      Action::SkillB,
    Action::SkillC,       Action::Finish,         Action::Ultimate,   Action::EscapeSkill, Action::MaxModeSkill,
    Action::DerivedSkill, Action::Pause,          Action::ScreenMode,
};
} // namespace key_profiles

struct GamePadProfile::Description {
    ids::KeyMappingType type;
    std::string_view nameTag;

    // Gets the device's name in lower case.
    bool (*isDevice)(std::string_view name);

    // The axes and the numbers of the buttons that can't be bound.
    std::vector<KeyAxisType> reservedAxes;
    std::vector<int32_t> reservedButtons;

    std::map<KeyAxisType, key_profiles::AxisName> axisNames;

    // With this, an axis from the third on that has no name is called by its number.
    bool numbersAxes = false;

    std::vector<std::string_view> buttonNames;
    key_profiles::Defaults defaults;
};

namespace key_profiles {
using Description = GamePadProfile::Description;

static KeyData PadButton(int32_t number)
{
    return KeyData::Create(KeyCode(int32_t(KeyCode::JoystickButton0) + number));
}

static KeyData Plus(Axis axis)
{
    return KeyData::Create(axis, KeyAxisSignType::Positive);
}

static KeyData Minus(Axis axis)
{
    return KeyData::Create(axis, KeyAxisSignType::Negative);
}

// The number of the button on its pad, or -1 for a key that is no button of any pad or of the first.
static int32_t ButtonNumber(KeyCode key)
{
    constexpr int32_t buttonsOfOnePad = 20;
    if (key < KeyCode::JoystickButton0 || key > KeyCode::Joystick1Button19)
        return -1;
    return (int32_t(key) - int32_t(KeyCode::JoystickButton0)) % buttonsOfOnePad;
}

// The keys come in this order: left, right, guard, roll, combo, the three skills, finish, ultimate, escape, max mode.
static Defaults FightKeys(const std::array<KeyData, 12>& keys, KeyData pause = {})
{
    constexpr Action actions[] = {Action::Left,   Action::Right,    Action::Guard,       Action::Roll,
                                  Action::Combo,  Action::SkillA,   Action::SkillB,      Action::SkillC,
                                  Action::Finish, Action::Ultimate, Action::EscapeSkill, Action::MaxModeSkill};
    Defaults defaults{{Action::Pause, {pause}}};
    for (size_t i = 0; i < keys.size(); ++i)
        defaults[actions[i]][0] = keys[i];
    return defaults;
}

// Adds the keys for help, pause and screen mode, which are on the keyboard for a pad too.
static Defaults WithSystemKeys(int32_t slot, Defaults defaults)
{
    defaults[Action::HelpKeySetting][slot] = KeyData::Create(KeyCode::F1);
    defaults[Action::Pause][slot] = KeyData::Create(KeyCode::Escape);
    defaults[Action::ScreenMode][slot] = KeyData::Create(KeyCode::F11);
    return defaults;
}

static IKeyProfile::Slots SlotsOf(const Defaults& defaults, Action action)
{
    const auto found = defaults.find(action);
    return found != defaults.end() ? found->second : IKeyProfile::Slots{};
}

static bool Mentions(std::string_view name, std::string_view word)
{
    return name.find(word) != name.npos;
}

static const Defaults KeyboardDefaults = WithSystemKeys(
    0, FightKeys({KeyData{KeyCode::LeftArrow}, KeyData{KeyCode::RightArrow}, KeyData{KeyCode::D}, KeyData{KeyCode::S},
                  KeyData{KeyCode::A}, KeyData{KeyCode::Q}, KeyData{KeyCode::W}, KeyData{KeyCode::E},
                  KeyData{KeyCode::R}, KeyData{KeyCode::F}, KeyData{KeyCode::Space}, KeyData{KeyCode::Z}}));

static const Description UnknownPad{
    .type = KeyMappingType::UnknownJoystick,
    .nameTag = "System.Corvane.OptionCategory_ControlType02.Name",
    .isDevice = [](std::string_view) { return false; },
    .reservedAxes = {},
    .reservedButtons = {},
    .axisNames = {{Axis::Horizontal, {"Right", "Left"}}, {Axis::Vertical, {"Up", "Down"}}},
    .numbersAxes = true,
    .buttonNames = {},
    .defaults = WithSystemKeys(1, FightKeys({Minus(Axis::Horizontal), Plus(Axis::Horizontal), PadButton(7),
                                             PadButton(8), PadButton(0), PadButton(1), PadButton(2), PadButton(3),
                                             PadButton(4), PadButton(5), PadButton(6), PadButton(9)})),
};

static Description StandardPadWith(Defaults defaults)
{
    return {
        .type = KeyMappingType::XboxOne,
        .nameTag = "System.Corvane.ControlType_XboxOne.Name",
        .isDevice = [](std::string_view name) { return Mentions(name, "xbox"); },
        .reservedAxes = {Axis::trigger},
        .reservedButtons = {7},
        .axisNames = {{Axis::Horizontal, {"LS-Right", "LS-Left"}},
                      {Axis::Vertical, {"LS-Up", "LS-Down"}},
                      {Axis::trigger, {"R2", "L2"}},
                      {Axis::Axis4, {"RS-Right", "RS-Left"}},
                      {Axis::Axis5, {"RS-Down", "RS-Up"}},
                      {Axis::Axis6, {"D-Pad Right", "D-Pad Left"}},
                      {Axis::Axis7, {"D-Pad Up", "D-Pad Down"}},
                      {Axis::Axis9, {"L2", "L2"}},
                      {Axis::Axis10, {"R2", "R2"}}},
        .buttonNames = {"A", "B", "X", "Y", "L1", "R1", "Select", "Start", "LS-Button", "RS-Button"},
        .defaults = std::move(defaults),
    };
}

static const Description XboxOnePad = StandardPadWith(WithSystemKeys(
    1, FightKeys({Minus(Axis::Axis6), Plus(Axis::Axis6), PadButton(5), Plus(Axis::Axis10), PadButton(0), PadButton(2),
                  PadButton(3), PadButton(1), PadButton(4), Plus(Axis::Axis9), Minus(Axis::Axis7), Plus(Axis::Axis7)},
                 PadButton(7))));

static const Description BluetoothAOSPad = StandardPadWith(
    FightKeys({Minus(Axis::Axis5), Plus(Axis::Axis5), PadButton(6), PadButton(7), PadButton(0), PadButton(2),
               PadButton(3), PadButton(1), PadButton(4), PadButton(5), PadButton(8), PadButton(9)}));

static const Description BluetoothIOSPad =
    StandardPadWith(FightKeys({PadButton(7), PadButton(5), PadButton(10), PadButton(11), PadButton(14), PadButton(15),
                               PadButton(12), PadButton(13), PadButton(8), PadButton(9), PadButton(6), PadButton(4)}));

static const Description Ps4Pad{
    .type = KeyMappingType::Ps4,
    .nameTag = "System.Corvane.ControlType_Ps.Name",
    .isDevice = [](std::string_view name) { return name == "wireless controller"; },
    .reservedAxes = {Axis::Axis4, Axis::Axis5, Axis::Axis9, Axis::Axis10},
    .reservedButtons = {9, 12},
    .axisNames = {{Axis::Horizontal, {"LS-Right", "LS-Left"}},
                  {Axis::Vertical, {"LS-Up", "LS-Down"}},
                  {Axis::trigger, {"RS-Right", "RS-Left"}},
                  {Axis::Axis6, {"RS-Down", "RS-Up"}},
                  {Axis::Axis7, {"D-Pad Right", "D-Pad Left"}},
                  {Axis::Axis8, {"D-Pad Up", "D-Pad Down"}}},
    .buttonNames = {"□", "X", "O", "△", "L1", "R1", "L2", "R2", "Share", "Option", "LS-Button", "RS-Button", "PS",
                    "TOUCH-PAD"},
    .defaults = WithSystemKeys(
        1, FightKeys({Minus(Axis::Axis7), Plus(Axis::Axis7), PadButton(5), PadButton(7), PadButton(1), PadButton(0),
                      PadButton(3), PadButton(2), PadButton(4), PadButton(6), Minus(Axis::Axis8), Plus(Axis::Axis8)},
                     PadButton(9))),
};

static const Description Ps3Pad{
    .type = KeyMappingType::Ps3,
    .nameTag = "System.Corvane.ControlType_Ps3.Name",
    .isDevice = [](std::string_view name) { return name == "motioninjoy virtual game controller"; },
    .reservedAxes = {Axis::Axis5, Axis::Axis6, Axis::Axis7, Axis::Axis8, Axis::Axis9, Axis::Axis10},
    .reservedButtons = {3, 16},
    .axisNames = {{Axis::Horizontal, {"LS-Right", "LS-Left"}},
                  {Axis::Vertical, {"LS-Up", "LS-Down"}},
                  {Axis::trigger, {"RS-Right", "RS-Left"}},
                  {Axis::Axis4, {"RS-Down", "RS-Up"}}},
    .buttonNames = {"Select", "LS-Button", "RS-Button", "Start", "D-Pad Up", "D-Pad Right", "D-Pad Down", "D-Pad Left",
                    "L2", "R2", "L1", "R1", "△", "O", "X", "□", "PS"},
    .defaults = FightKeys({PadButton(7), PadButton(5), PadButton(11), PadButton(9), PadButton(14), PadButton(15),
                           PadButton(12), PadButton(13), PadButton(10), PadButton(8), PadButton(6), PadButton(4)},
                          PadButton(3)),
};

static const Description ExRevolutionPad{
    .type = KeyMappingType::ExRevolution,
    .nameTag = "System.Corvane.ControlType_ExRevolution.Name",
    .isDevice = [](std::string_view name) { return Mentions(name, "ex revolution") && Mentions(name, "controller"); },
    .reservedAxes = {Axis::trigger},
    .reservedButtons = {},
    .axisNames = {{Axis::Horizontal, {"Right", "Left"}},
                  {Axis::Vertical, {"Up", "Down"}},
                  {Axis::trigger, {"R2", "L2"}},
                  {Axis::Axis9, {"L2", "L2"}},
                  {Axis::Axis10, {"R2", "R2"}}},
    .numbersAxes = true,
    .buttonNames = {"A/X", "B/O", "X/□", "Y/△", "L1", "R1", "Select", "Start"},
    .defaults = WithSystemKeys(1, FightKeys({Minus(Axis::Horizontal), Plus(Axis::Horizontal), Plus(Axis::Axis9),
                                             Plus(Axis::Axis10), PadButton(1), PadButton(0), PadButton(2), PadButton(3),
                                             PadButton(5), PadButton(4), Minus(Axis::Vertical), Plus(Axis::Vertical)},
                                            PadButton(7))),
};
} // namespace key_profiles

// --- The keyboard ---

std::string KeyProfile_Keyboard::DeviceName() const
{
    return FormatTag("System.Corvane.OptionCategory_ControlType00.Name");
}

std::span<const KeySettingType> KeyProfile_Keyboard::GetAllKeySettingTypes() const
{
    return key_profiles::AllActions;
}

IKeyProfile::Slots KeyProfile_Keyboard::GetDefaultKeyData(KeySettingType action) const
{
    Slots slots = key_profiles::SlotsOf(key_profiles::KeyboardDefaults, action);
    if (const int32_t configured = TableData::ConfigTable::GetDefaultKeyboardSetting(action))
        slots[0] = GameData::KeyData::Create(configured);
    return slots;
}

std::string KeyProfile_Keyboard::GetName(const GameData::KeyData& key) const
{
    if (key.IsNone())
        return StringDefine::GetKeyCodeName(Key::None);
    const char* modifier = key.isTrigger0 ? "Shift + " : key.isTrigger1 ? "Ctrl + " : key.isTrigger2 ? "Alt + " : "";
    return modifier + StringDefine::GetKeyCodeName(Key(key.keyCode));
}

bool KeyProfile_Keyboard::IsPressedTrigger(int32_t number) const
{
    switch (number) {
    case 0: return Input::IsHeld(Key::LeftShift) || Input::IsHeld(Key::RightShift);
    case 1: return Input::IsHeld(Key::LeftControl) || Input::IsHeld(Key::RightControl);
    case 2: return Input::IsHeld(Key::LeftAlt) || Input::IsHeld(Key::RightAlt);
    default: return false;
    }
}

bool KeyProfile_Keyboard::IsSettingAble(KeyCode key) const
{
    const bool isLockOrModifier = key >= KeyCode::Numlock && key <= KeyCode::LeftAlt;
    const bool isSystemKey = key == KeyCode::Escape || key == KeyCode::LeftWindows || key == KeyCode::RightWindows;
    return Key(key) < Key::Mouse0 && !isLockOrModifier && !isSystemKey;
}

// --- Game pads ---

ids::KeyMappingType GamePadProfile::KeyMappingType() const
{
    return m_description.type;
}

std::string GamePadProfile::DeviceName() const
{
    return FormatTag(m_description.nameTag);
}

bool GamePadProfile::IsInputDevice(std::string_view deviceName) const
{
    std::string lowerCase(deviceName);
    for (char& letter : lowerCase)
        if (letter >= 'A' && letter <= 'Z')
            letter += 'a' - 'A';
    return m_description.isDevice(lowerCase);
}

std::span<const KeySettingType> GamePadProfile::GetAllKeySettingTypes() const
{
    return key_profiles::AllActions;
}

IKeyProfile::Slots GamePadProfile::GetDefaultKeyData(KeySettingType action) const
{
    return key_profiles::SlotsOf(m_description.defaults, action);
}

std::string GamePadProfile::GetName(const GameData::KeyData& key) const
{
    const bool isPositive = key.keyAxisSignType == KeyAxisSignType::Positive;
    if (const auto axis = m_description.axisNames.find(key.keyAxisType); axis != m_description.axisNames.end())
        return std::string(isPositive ? axis->second.positive : axis->second.negative);
    if (m_description.numbersAxes && key.keyAxisType >= KeyAxisType::trigger && key.keyAxisType <= KeyAxisType::Axis10)
        return fmt::format("Axis{0} {1}", int32_t(key.keyAxisType), isPositive ? "Up" : "Down");

    const int32_t button = key_profiles::ButtonNumber(key.keyCode);
    if (button >= 0 && button < std::ssize(m_description.buttonNames))
        return std::string(m_description.buttonNames[button]);
    return StringDefine::GetKeyCodeName(Key(key.keyCode));
}

bool GamePadProfile::IsSettingAble(KeyAxisType axis) const
{
    return std::ranges::count(m_description.reservedAxes, axis) == 0;
}

bool GamePadProfile::IsSettingAble(KeyCode key) const
{
    return key >= KeyCode::JoystickButton0 &&
           std::ranges::count(m_description.reservedButtons, key_profiles::ButtonNumber(key)) == 0;
}

KeyProfile_BluetoothAOS::KeyProfile_BluetoothAOS() : GamePadProfile(key_profiles::BluetoothAOSPad) {}

// --- Nothing calls these yet ---

KeyProfile_UnknownJoystick::KeyProfile_UnknownJoystick() : GamePadProfile(key_profiles::UnknownPad) {}

KeyProfile_XboxOne::KeyProfile_XboxOne() : GamePadProfile(key_profiles::XboxOnePad) {}

KeyProfile_Ps4::KeyProfile_Ps4() : GamePadProfile(key_profiles::Ps4Pad) {}

KeyProfile_Ps3::KeyProfile_Ps3() : GamePadProfile(key_profiles::Ps3Pad) {}

KeyProfile_ExRevolution::KeyProfile_ExRevolution() : GamePadProfile(key_profiles::ExRevolutionPad) {}

KeyProfile_BluetoothIOS::KeyProfile_BluetoothIOS() : GamePadProfile(key_profiles::BluetoothIOSPad) {}
