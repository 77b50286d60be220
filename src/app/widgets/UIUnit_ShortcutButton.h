#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"

namespace GameData {
class ShortCutData;
}

// A button that jumps to another screen. No template has this component yet.
class UIUnit_ShortcutButton : public UIBase {
public:
    // Nothing calls this yet.
    void SetShortcut(const GameData::ShortCutData& target);

private:
    void OnClickShortcut();

    ShortCutType m_shortcutType{};
    int32_t m_shortcutSubIndex = 0; // the page or entry of that screen
    FIELDS_OF(UIUnit_ShortcutButton, UIBase, m_shortcutType, m_shortcutSubIndex)
    METHODS(UIUnit_ShortcutButton, OnClickShortcut)
};
