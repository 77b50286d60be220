#pragma once
#include "battle/ui/options/KeyGroupCap.h"

// Draws a whole keyboard, with each bound key in the colour of its action's group.
class UIUnit_Keyboard : public UIBase {
public:
    // Makes the keys. A second call does nothing.
    void InitializeItems();

    // Lays the keys out in their rows, from the start position.
    void ResetPositions();

    void ApplySelectColors();

private:
    void MakeItems();
    UIUnit_KeyboardItem* FindItem(KeyCode key) const;

    std::vector<Ref<UIUnit_KeyboardItem>> unitItems;

    // The size of the template is that of an ordinary key.
    Child<UIUnit_KeyboardItem> m_unitItemTemplate;
    Child<SceneObject> m_objKeyGroup;

    // The position of the top left key.
    Vec2 m_startPosition;
    FIELDS_OF(UIUnit_Keyboard, UIBase, m_unitItemTemplate, m_objKeyGroup, m_startPosition)
};
