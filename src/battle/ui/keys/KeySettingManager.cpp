#include "battle/ui/keys/KeySettingManager.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneBase.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "battle/ui/keys/KeyProfiles.h"
#include "core/ids/controls.h"
#include "core/ids/messages.h"
#include "engine/system/Input.h"
#include "engine/system/KeyboardLayout.h"
#include "engine/system/Settings.h"

#include <nlohmann/json.hpp>

REGISTER(KeySettingManager);

namespace {
// The setting that tells that the stored keys are places.
constexpr std::string_view KeysArePlaces = "KeyMapping.Keyboard.KeysArePlaces";

KeyMappingData MovedToPlaces(const KeyMappingData& written)
{
    const auto forEachSlot = [&](auto call) {
        for (const KeySettingType action : written.KeyProfile().GetAllKeySettingTypes())
            for (int32_t slot = 0; slot < IKeyProfile::SettingMaxCount; ++slot)
                call(action, slot, written.Get(action, slot));
    };
    KeyMappingData moved = written;
    forEachSlot([&](KeySettingType action, int32_t slot, GameData::KeyData key) {
        const Key place = KeyboardLayout::Current().PlaceOf(Key(key.keyCode));
        key.keyCode = KeyCode(place);
        moved.Set(action, slot, place != Key::None ? key : GameData::KeyData::EMPTY);
    });

    // What this layout doesn't write was chosen with another one. It stays as it is, unless that key is taken.
    forEachSlot([&](KeySettingType action, int32_t slot, const GameData::KeyData& key) {
        if (moved.Get(action, slot).IsNone() && !moved.IsDuplicated(key))
            moved.Set(action, slot, key);
    });
    return moved;
}
} // namespace

void KeySettingManager::OnCreated()
{
    InitProfiles();
    InitMappingType();
    MoveStoredKeysToPlaces();
    KeyboardLayout::changed.Add(this, [this] { MoveStoredKeysToPlaces(); });
}

void KeySettingManager::MoveStoredKeysToPlaces()
{
    const KeyMappingData* keyboard = GetKeyMappingData(ids::KeyMappingType::Keyboard);
    if (!keyboard || KeyboardLayout::Current().written.empty() || Settings::Has(KeysArePlaces))
        return;
    KeyMappingData stored = *keyboard;
    stored.Refresh();

    // The defaults have their places already. Those of a player who has never changed a key may be stored too.
    if (stored.HasDefaults())
        Settings::Set(KeysArePlaces, 1);
    else
        SaveSetting(ids::KeyMappingType::Keyboard, MovedToPlaces(stored));
}

// Game pads are not registered: their adapter keeps a mapping of its own, so that both devices work at once.
void KeySettingManager::InitProfiles()
{
    AddProfile(std::make_shared<KeyProfile_Keyboard>());
}

void KeySettingManager::AddProfile(std::shared_ptr<const IKeyProfile> profile)
{
    KeyMappingData mapping(profile);
    mapping.Refresh();
    m_keyMappingDatas.insert_or_assign(profile->KeyMappingType(), std::move(mapping));
}

void KeySettingManager::OnFrame()
{
    if (!Input::WentDown(Key::Escape) || !SceneManager::IsInstantiated())
        return;
    if (SceneBase* scene = SceneManager::currentScene())
        scene->EscapeBackButton();
}

void KeySettingManager::ChangeKeyMappingType(ids::KeyMappingType type)
{
    if (type == m_keyMappingType || !GetKeyMappingData(type))
        return;
    m_keyMappingType = type;
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage_UI::UIRefresh_KeySetting);
}

const IKeyProfile* KeySettingManager::GetKeyProfile(ids::KeyMappingType type) const
{
    const KeyMappingData* mapping = GetKeyMappingData(type);
    return mapping ? &mapping->KeyProfile() : nullptr;
}

const KeyMappingData* KeySettingManager::GetKeyMappingData(ids::KeyMappingType type) const
{
    const auto found = m_keyMappingDatas.find(type);
    return found != m_keyMappingDatas.end() ? &found->second : nullptr;
}

ids::KeyMappingType KeySettingManager::FindConnectJoystick() const
{
    for (const std::string& name : Input::Joysticks()) {
        if (name.empty())
            continue;
        for (const auto& [type, mapping] : m_keyMappingDatas)
            if (mapping.KeyProfile().IsInputDevice(name))
                return type;
        return ids::KeyMappingType::UnknownJoystick;
    }
    return ids::KeyMappingType::None;
}

GameData::KeyData KeySettingManager::GetKeyData(KeySettingType action, int32_t slot) const
{
    const KeyMappingData* mapping = GetKeyMappingData(m_keyMappingType);
    return mapping ? mapping->Get(action, slot) : GameData::KeyData::EMPTY;
}

bool KeySettingManager::IsPressedTrigger(int32_t number) const
{
    const IKeyProfile* profile = CurrentKeyProfile();
    return profile && profile->IsPressedTrigger(number);
}

void KeySettingManager::SaveSetting(ids::KeyMappingType type, const KeyMappingData& mapping)
{
    const IKeyProfile* profile = GetKeyProfile(type);
    if (!profile)
        return;
    for (const KeySettingType action : profile->GetAllKeySettingTypes())
        for (int32_t slot = 0; slot < IKeyProfile::SettingMaxCount; ++slot)
            LocalPrefsManager::SetKeyMappingData(type, action, slot, mapping.Get(action, slot));
    if (type == ids::KeyMappingType::Keyboard)
        Settings::Set(KeysArePlaces, 1);
    LocalPrefsManager::Save();
    m_keyMappingDatas.at(type).Refresh();
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage_UI::UIRefresh_KeySetting);
}

void KeySettingManager::ResetSetting(ids::KeyMappingType type)
{
    const KeyMappingData* saved = GetKeyMappingData(type);
    if (!saved)
        return;
    KeyMappingData defaults = *saved;
    defaults.SetDefaults();
    SaveSetting(type, defaults);
}

void KeySettingManager::ResetSettingAll()
{
    for (const auto& [type, mapping] : m_keyMappingDatas)
        ResetSetting(type);
}

std::string KeySettingManager::ToText() const
{
    Json keys = Json::object();
    for (const auto& [type, mapping] : m_keyMappingDatas)
        for (const KeySettingType action : mapping.KeyProfile().GetAllKeySettingTypes())
            for (int32_t slot = 0; slot < IKeyProfile::SettingMaxCount; ++slot)
                keys[LocalPrefsManager::GetKeyMappingDataKey(type, action, slot)] = mapping.Get(action, slot).ToInt();
    if (Settings::Has(KeysArePlaces))
        keys[KeysArePlaces] = 1;
    return keys.dump();
}

void KeySettingManager::SetFromText(const std::string& text)
{
    const Json keys = Json::parse(text, nullptr, /*allow_exceptions=*/false);
    if (!keys.is_object())
        return Log::Warning("The stored key bindings can't be read");
    Settings::Delete(KeysArePlaces); // The text has this setting too, unless it comes from an earlier version.
    for (const auto& [name, key] : keys.items())
        if (key.is_number_integer())
            Settings::Set(name, key.get<int32_t>());
    LocalPrefsManager::Save();
    for (auto& [type, mapping] : m_keyMappingDatas)
        mapping.Refresh();
    MoveStoredKeysToPlaces();
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage_UI::UIRefresh_KeySetting);
}

KeyGroupType KeySettingManager::CovertToKeyGroupType(KeySettingType action)
{
    switch (action) {
    case KeySettingType::Left:
    case KeySettingType::Right: return KeyGroupType::MoveGroup;
    case KeySettingType::Combo: return KeyGroupType::ComboGroup;
    case KeySettingType::SkillA:
    case KeySettingType::SkillB:
    case KeySettingType::SkillC:
    case KeySettingType::Finish:
    case KeySettingType::Ultimate:
    case KeySettingType::MaxModeSkill: return KeyGroupType::SkillGroup;
    case KeySettingType::EscapeSkill:
    case KeySettingType::Guard:
    case KeySettingType::Roll: return KeyGroupType::EtcGroup;
    default: return KeyGroupType::None;
    }
}
