#pragma once
#include "battle/ui/keys/IKeyProfile.h"
#include "core/ids/controls.h"

#include <memory>

// The bindings of one profile. It starts empty, and never writes to the local settings.
class KeyMappingData {
public:
    explicit KeyMappingData(std::shared_ptr<const IKeyProfile> profile) : m_keyProfile(std::move(profile)) {}

    const IKeyProfile& KeyProfile() const { return *m_keyProfile; }

    // Reads the stored bindings. A slot that was never saved gets the profile's default; one that was saved empty stays
    // empty.
    void Refresh();

    void SetDefaults();
    bool HasDefaults() const;

    // A slot or an action that doesn't exist reads as the empty binding, and can't be set.
    GameData::KeyData Get(KeySettingType action, int32_t slot) const;
    void Set(KeySettingType action, int32_t slot, const GameData::KeyData& key);

    // Like Set, but first takes the key away from every action that has it.
    void UniqueSet(KeySettingType action, int32_t slot, const GameData::KeyData& key);

    // Tells whether any action has the key. Is false for the empty binding.
    bool IsDuplicated(const GameData::KeyData& key) const;

    void DeleteAll(const GameData::KeyData& key);

private:
    static constexpr size_t ActionCount = static_cast<size_t>(KeySettingType::MaxModeSkill) + 1;

    static bool Exists(KeySettingType action, int32_t slot);

    std::shared_ptr<const IKeyProfile> m_keyProfile;

    // Indexed by KeySettingType.
    std::array<IKeyProfile::Slots, ActionCount> m_keyData{};
};
