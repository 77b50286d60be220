#include "battle/ui/options/KeyGroupCap.h"

#include "core/ids/controls.h"
#include "core/text/StringDefine.h"
#include "engine/system/Input.h"

REGISTER(UIUnit_KeyboardItem);
REGISTER(UIUnit_KeyData);

// Returns what fits on a cap that is as wide as high, or nothing where the key's own name does.
static std::string_view ShortLabel(KeyCode key)
{
    switch (key) {
    case KeyCode::ScrollLock: return "Scr";
    case KeyCode::Pause: return "Brk";
    case KeyCode::Home: return "Hm";
    case KeyCode::PageUp: return "PgU";
    case KeyCode::PageDown: return "PgD";
    case KeyCode::Numlock: return "Num";
    case KeyCode::KeypadEnter: return "↵";
    case KeyCode::LeftWindows:
    case KeyCode::RightWindows: return "Win";
    default: return {};
    }
}

void KeyGroupCap::SetSelectByKeyGroup(KeyGroupType group)
{
    m_objSelectMove->SetActive(group == KeyGroupType::MoveGroup);
    m_objSelectCombo->SetActive(group == KeyGroupType::ComboGroup);
    m_objSelectSkill->SetActive(group == KeyGroupType::SkillGroup);
    m_objSelectEtc->SetActive(group == KeyGroupType::EtcGroup);
}

void UIUnit_KeyboardItem::SetKeyText(ids::KeyCode key)
{
    KeyCode = key;
    const std::string_view label = ShortLabel(key);
    m_txtName->text = label.empty() ? StringDefine::GetKeyCodeName(Key(key)) : std::string(label);
}

void UIUnit_KeyData::SetKeyText(const GameData::KeyData& key)
{
    m_txtKeyType->text = StringDefine::GetKeySettingName(m_keySettingType);
    const bool hasModifier = key.isTrigger0 || key.isTrigger1 || key.isTrigger2;
    const std::string_view label = hasModifier ? "" : ShortLabel(key.keyCode);
    m_txtKeyData->text = label.empty() ? key.GetName() : std::string(label);
}

void UIUnit_KeyData::ApplyKeySize(KeyMappingType type, const GameData::KeyData& key)
{
    if (!m_initGroupSize)
        m_initGroupSize = m_rectSelectGroup->size;
    const bool hasModifier = key.isTrigger0 || key.isTrigger1 || key.isTrigger2;
    const bool isLong = key.IsNone() || hasModifier || key.keyCode == KeyCode::Space || key.keyCode == KeyCode::Return;
    const float widening = type == KeyMappingType::Keyboard && isLong ? 2 : 1;
    m_rectSelectGroup->size = {m_initGroupSize->x * widening, m_initGroupSize->y};
}
