#include "app/widgets/UIUnit_ShortcutButton.h"

#include "app/ui/ShortCutManager.h"
#include "data/model/rewards/ShortCutData.h"

REGISTER(UIUnit_ShortcutButton);

void UIUnit_ShortcutButton::OnClickShortcut()
{
    ShortCutManager::ShortCut(m_shortcutType, m_shortcutSubIndex);
}

// --- Nothing calls these yet ---

void UIUnit_ShortcutButton::SetShortcut(const GameData::ShortCutData& target)
{
    m_shortcutType = target.Type();
    m_shortcutSubIndex = target.SubIndex();
}
