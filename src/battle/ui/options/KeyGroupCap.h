#pragma once
#include "app/settings/KeyData.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

// A picture of a key that takes the colour of a group of actions.
class KeyGroupCap : public UIBase {
public:
    void SetSelectByKeyGroup(KeyGroupType group);

protected:
    Child<SceneObject> m_objSelectMove;
    Child<SceneObject> m_objSelectCombo;
    Child<SceneObject> m_objSelectSkill;
    Child<SceneObject> m_objSelectEtc;
    FIELDS_OF(KeyGroupCap, UIBase, m_objSelectMove, m_objSelectCombo, m_objSelectSkill, m_objSelectEtc)
};

// One key of the drawn keyboard.
class UIUnit_KeyboardItem : public KeyGroupCap {
public:
    void SetKeyText(ids::KeyCode key);

    RectTransform* RectTransfrom() const { return thisTransform_canvas(); }

    Vec2 IconSize() const { return RectTransfrom()->size; }

    ids::KeyCode KeyCode{};

private:
    Child<Text> m_txtName;
    FIELDS_OF(UIUnit_KeyboardItem, KeyGroupCap, m_txtName)
};

// The name of one action beside its key.
class UIUnit_KeyData : public KeyGroupCap {
public:
    KeySettingType Action() const { return m_keySettingType; }

    void SetKeyText(const GameData::KeyData& key);

    // Doubles the width of the cap for a long key of the keyboard, and for one with a modifier.
    void ApplyKeySize(KeyMappingType type, const GameData::KeyData& key);

private:
    // The size that the template gives the cap.
    std::optional<Vec2> m_initGroupSize;

    KeySettingType m_keySettingType{};
    Child<Text> m_txtKeyType;
    Child<Text> m_txtKeyData;
    Child<RectTransform> m_rectSelectGroup;
    FIELDS_OF(UIUnit_KeyData, KeyGroupCap, m_keySettingType, m_txtKeyType, m_txtKeyData, m_rectSelectGroup)
};
