#pragma once
#include "app/settings/KeyData.h"
#include "battle/ui/keys/KeyMappingData.h"
#include "core/ids/controls.h"
#include "core/patterns/ComponentSingleton.h"

#include <map>
#include <memory>

// Owns the key profiles and their saved bindings, and passes the back key to the scene. Every change of the bindings
// or of the active profile is announced with UIRefresh_KeySetting. Operations on a type that isn't registered do
// nothing.
class KeySettingManager : public ComponentSingleton<KeySettingManager> {
public:
    // Makes the keyboard the active profile.
    void InitMappingType() { m_keyMappingType = ids::KeyMappingType::Keyboard; }

    // Registers the profile in place of any other of its type, and reads its bindings.
    void AddProfile(std::shared_ptr<const IKeyProfile> profile);

    ids::KeyMappingType KeyMappingType() const { return m_keyMappingType; }

    void ChangeKeyMappingType(ids::KeyMappingType type);

    // These return null for a type that isn't registered.
    const IKeyProfile* CurrentKeyProfile() const { return GetKeyProfile(m_keyMappingType); }

    const IKeyProfile* GetKeyProfile(ids::KeyMappingType type) const;
    const KeyMappingData* GetKeyMappingData(ids::KeyMappingType type) const;

    // The type of the first game pad that is connected, which need not be registered. Is None without a pad.
    ids::KeyMappingType FindConnectJoystick() const;

    // These ask the active profile.
    GameData::KeyData GetKeyData(KeySettingType action, int32_t slot) const;
    bool IsPressedTrigger(int32_t number) const;

    void SaveSetting(ids::KeyMappingType type, const KeyMappingData& mapping);
    void ResetSetting(ids::KeyMappingType type);
    void ResetSettingAll();

    // All bindings as JSON, by the names that they have in the local settings. SetFromText saves them again.
    std::string ToText() const;
    void SetFromText(const std::string& text);

    // The group in whose colour the action's key is shown.
    static KeyGroupType CovertToKeyGroupType(KeySettingType action);

    void OnCreated() override;
    void OnFrame() override;

    // Nothing calls these yet. They watch for nothing on this platform.
    void CheckJoystickDisconnect() {}

    void CheckInputScreenMode() {}

    void CheckKeySettingDisplay() {}

    FIELDS_OF(KeySettingManager, Component)

private:
    void InitProfiles();

    // Earlier versions stored what a key writes. Once the keyboard's layout is known, this stores its place instead, so
    // that each action stays on its key.
    void MoveStoredKeysToPlaces();

    ids::KeyMappingType m_keyMappingType = ids::KeyMappingType::None;

    // Each mapping holds its profile.
    std::map<ids::KeyMappingType, KeyMappingData> m_keyMappingDatas;
};
