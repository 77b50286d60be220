#include "battle/ui/keys/KeyMappingData.h"

#include "app/settings/LocalPrefsManager.h"

#include <algorithm>

void KeyMappingData::Refresh()
{
    SetDefaults();
    const KeyMappingType type = m_keyProfile->KeyMappingType();
    for (const KeySettingType action : m_keyProfile->GetAllKeySettingTypes())
        for (int32_t slot = 0; slot < IKeyProfile::SettingMaxCount; ++slot)
            Set(action, slot, LocalPrefsManager::GetKeyMappingData(type, action, slot, Get(action, slot)));
}

void KeyMappingData::SetDefaults()
{
    m_keyData = {};
    for (const KeySettingType action : m_keyProfile->GetAllKeySettingTypes())
        m_keyData.at(static_cast<size_t>(action)) = m_keyProfile->GetDefaultKeyData(action);
}

bool KeyMappingData::HasDefaults() const
{
    KeyMappingData defaults(m_keyProfile);
    defaults.SetDefaults();
    return m_keyData == defaults.m_keyData;
}

bool KeyMappingData::Exists(KeySettingType action, int32_t slot)
{
    return static_cast<size_t>(action) < ActionCount && slot >= 0 && slot < IKeyProfile::SettingMaxCount;
}

GameData::KeyData KeyMappingData::Get(KeySettingType action, int32_t slot) const
{
    return Exists(action, slot) ? m_keyData[static_cast<size_t>(action)][slot] : GameData::KeyData::EMPTY;
}

void KeyMappingData::Set(KeySettingType action, int32_t slot, const GameData::KeyData& key)
{
    if (Exists(action, slot))
        m_keyData[static_cast<size_t>(action)][slot] = key;
}

void KeyMappingData::UniqueSet(KeySettingType action, int32_t slot, const GameData::KeyData& key)
{
    DeleteAll(key);
    Set(action, slot, key);
}

bool KeyMappingData::IsDuplicated(const GameData::KeyData& key) const
{
    const auto hasKey = [&](const IKeyProfile::Slots& slots) { return std::ranges::count(slots, key) > 0; };
    return !key.IsNone() && std::ranges::any_of(m_keyData, hasKey);
}

void KeyMappingData::DeleteAll(const GameData::KeyData& key)
{
    for (IKeyProfile::Slots& slots : m_keyData)
        std::ranges::replace(slots, key, GameData::KeyData::EMPTY);
}
