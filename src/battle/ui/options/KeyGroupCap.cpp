#include "battle/ui/options/KeyGroupCap.h"

#include "core/ids/controls.h"
#include "core/text/StringDefine.h"
#include "engine/system/Input.h"

REGISTER(UIUnit_KeyboardItem);
REGISTER(UIUnit_KeyData);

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
    m_txtName->text = StringDefine::GetKeyCodeName(Key(key));
}

void UIUnit_KeyData::SetKeyText(const GameData::KeyData& key)
{
    m_txtKeyType->text = StringDefine::GetKeySettingName(m_keySettingType);
    m_txtKeyData->text = key.GetName();
}

void UIUnit_KeyData::ApplyKeySize(KeyMappingType type, const GameData::KeyData& key)
{
    if (!m_initGroupSize)
        m_initGroupSize = m_rectSelectGroup->size;
    const bool hasModifier = key.isTrigger0 || key.isTrigger1 || key.isTrigger2;
    const bool isLong = hasModifier || key.keyCode == KeyCode::Space || key.keyCode == KeyCode::Return;
    const float widening = type == KeyMappingType::Keyboard && isLong ? 2 : 1;
    m_rectSelectGroup->size = {m_initGroupSize->x * widening, m_initGroupSize->y};
}
