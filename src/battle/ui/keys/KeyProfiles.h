#pragma once
#include "battle/ui/keys/IKeyProfile.h"
#include "core/ids/controls.h"

// The keyboard. Its modifiers are Shift, Control and Alt, and the configuration table may replace its default keys.
class KeyProfile_Keyboard : public IKeyProfile {
public:
    ids::KeyMappingType KeyMappingType() const override { return ids::KeyMappingType::Keyboard; }

    std::string DeviceName() const override;

    bool IsInputDevice(std::string_view) const override { return false; }

    std::span<const KeySettingType> GetAllKeySettingTypes() const override;
    Slots GetDefaultKeyData(KeySettingType action) const override;
    std::string GetName(const GameData::KeyData& key) const override;
    bool IsPressedTrigger(int32_t number) const override;

    bool IsSettingAble(KeyAxisType) const override { return false; }

    bool IsSettingAble(KeyCode key) const override;
};

// A family of game pads. The families differ in their descriptions alone.
class GamePadProfile : public IKeyProfile {
public:
    struct Description;

    ids::KeyMappingType KeyMappingType() const override;
    std::string DeviceName() const override;
    bool IsInputDevice(std::string_view deviceName) const override;
    std::span<const KeySettingType> GetAllKeySettingTypes() const override;
    Slots GetDefaultKeyData(KeySettingType action) const override;
    std::string GetName(const GameData::KeyData& key) const override;

    bool IsPressedTrigger(int32_t) const override { return false; }

    bool IsSettingAble(KeyAxisType axis) const override;
    bool IsSettingAble(KeyCode key) const override;

protected:
    explicit GamePadProfile(const Description& description) : m_description(description) {}

private:
    const Description& m_description;
};

// Of the pads' profiles the game makes only KeyProfile_BluetoothAOS yet, for ExternalInputBluetoothJoystick.
struct KeyProfile_UnknownJoystick : GamePadProfile {
    KeyProfile_UnknownJoystick();
};

struct KeyProfile_XboxOne : GamePadProfile {
    KeyProfile_XboxOne();
};

struct KeyProfile_Ps4 : GamePadProfile {
    KeyProfile_Ps4();
};

struct KeyProfile_Ps3 : GamePadProfile {
    KeyProfile_Ps3();
};

struct KeyProfile_ExRevolution : GamePadProfile {
    KeyProfile_ExRevolution();
};

// The two Bluetooth profiles are KeyProfile_XboxOne with other defaults. The engine reports every pad as the first of
// them expects.
struct KeyProfile_BluetoothAOS : GamePadProfile {
    KeyProfile_BluetoothAOS();
};

struct KeyProfile_BluetoothIOS : GamePadProfile {
    KeyProfile_BluetoothIOS();
};
