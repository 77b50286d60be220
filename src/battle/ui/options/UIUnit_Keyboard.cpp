#include "battle/ui/options/UIUnit_Keyboard.h"

#include "app/settings/OptionManager.h"
#include "battle/ui/keys/KeySettingManager.h"
#include "core/ids/controls.h"
#include "core/ids/settings.h"
#include "data/model/controls/Model_QwertyKeyboard.h"
#include "engine/system/KeyboardLayout.h"

REGISTER(UIUnit_Keyboard);

void UIUnit_Keyboard::InitializeItems()
{
    if (!unitItems.empty())
        return;
    MakeItems();
    ResetPositions();
}

void UIUnit_Keyboard::MakeItems()
{
    for (int32_t row = 0; row < Model_QwertyKeyboard::RowCount; ++row) {
        for (const KeyCode key : Model_QwertyKeyboard::GetKeyCodeList(row)) {
            UIUnit_KeyboardItem* cap =
                Instantiate(m_unitItemTemplate->object, m_objKeyGroup->transform)->Get<UIUnit_KeyboardItem>();
            cap->SetActive(true);
            cap->SetKeyText(key);
            KeyboardLayout::changed.Add(cap, [cap, key] { cap->SetKeyText(key); });
            unitItems.emplace_back(cap);
        }
    }
}

UIUnit_KeyboardItem* UIUnit_Keyboard::FindItem(KeyCode key) const
{
    for (UIUnit_KeyboardItem* cap : unitItems)
        if (cap && cap->KeyCode == key)
            return cap;
    return nullptr;
}

void UIUnit_Keyboard::ResetPositions()
{
    const Vec2 unit = m_unitItemTemplate->IconSize();
    for (int32_t row = 0; row < Model_QwertyKeyboard::RowCount; ++row) {
        float column = 0;
        for (const KeyCode key : Model_QwertyKeyboard::GetKeyCodeList(row)) {
            UIUnit_KeyboardItem* cap = FindItem(key);
            if (!cap)
                continue;
            const Vec2 size = Model_QwertyKeyboard::GetFlexibleSize(key);
            column += Model_QwertyKeyboard::GetSpacingArea(key).x;
            cap->RectTransfrom()->position = m_startPosition + Vec2{column * unit.x, -float(row) * unit.y};
            cap->RectTransfrom()->size = {size.x * unit.x, size.y * unit.y};
            column += size.x;
        }
    }
}

void UIUnit_Keyboard::ApplySelectColors()
{
    std::map<KeyCode, KeyGroupType> groups;
    for (const KeySettingType action : OptionManager::GetSettingableKeyTypes()) {
        const GameData::KeyData key = KeySettingManager::Instance()->GetKeyData(action, 0);
        const bool isAutomatic =
            action == KeySettingType::Guard && OptionManager::Instance()->GetBool(SettingType::AutoGuard);
        if (key.IsNone() || isAutomatic)
            continue;
        const KeyGroupType group = KeySettingManager::CovertToKeyGroupType(action);
        groups[key.keyCode] = group;
        if (key.isTrigger0)
            groups[KeyCode::LeftShift] = groups[KeyCode::RightShift] = group;
        if (key.isTrigger1)
            groups[KeyCode::LeftControl] = groups[KeyCode::RightControl] = group;
        if (key.isTrigger2)
            groups[KeyCode::LeftAlt] = groups[KeyCode::RightAlt] = group;
    }
    for (UIUnit_KeyboardItem* cap : unitItems)
        cap->SetSelectByKeyGroup(groups[cap->KeyCode]);
}
