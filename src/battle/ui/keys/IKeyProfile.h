#pragma once
#include "app/settings/KeyData.h"

#include <array>
#include <span>
#include <string>

// Describes one family of input devices: its default bindings, what may be bound, and how its keys are named.
class IKeyProfile {
public:
    // The number of bindings that one action can have.
    static constexpr int32_t SettingMaxCount = 2;

    using Slots = std::array<GameData::KeyData, SettingMaxCount>;

    virtual ~IKeyProfile() = default;

    // Profiles of one type share their stored bindings.
    virtual ids::KeyMappingType KeyMappingType() const = 0;

    virtual std::string DeviceName() const = 0;

    // Tells whether a connected game pad of that name belongs to the family.
    virtual bool IsInputDevice(std::string_view deviceName) const = 0;

    virtual std::span<const KeySettingType> GetAllKeySettingTypes() const = 0;

    // The slots are empty for what is no action.
    virtual Slots GetDefaultKeyData(KeySettingType action) const = 0;

    virtual std::string GetName(const GameData::KeyData& key) const = 0;

    // Tells whether the modifier 0, 1 or 2 is held.
    virtual bool IsPressedTrigger(int32_t number) const = 0;

    virtual bool IsSettingAble(KeyAxisType axis) const = 0;
    virtual bool IsSettingAble(KeyCode key) const = 0;
};
