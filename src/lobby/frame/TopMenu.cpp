#include "lobby/frame/TopMenu.h"

#include "core/diagnostics/NotBuilt.h"
#include "lobby/frame/UIUnit_TopMenu.h"

TopMenu::TopMenu(UIUnit_TopMenu* unit) : m_topMenu(unit) {}

void TopMenu::Release()
{
    return NotBuilt("TopMenu::Release");
}

void TopMenu::SetContentsName(const std::string&)
{
    return NotBuilt("TopMenu::SetContentsName");
}

void TopMenu::EnableBackButton(bool)
{
    return NotBuilt("TopMenu::EnableBackButton");
}

void TopMenu::SetHelpIndex(int32_t)
{
    return NotBuilt("TopMenu::SetHelpIndex");
}

void TopMenu::EnableTopMenu(bool)
{
    return NotBuilt("TopMenu::EnableTopMenu");
}

void TopMenu::SetCurrencyInfo()
{
    return NotBuilt("TopMenu::SetCurrencyInfo");
}

void TopMenu::Toggle()
{
    return NotBuilt("TopMenu::Toggle");
}

void TopMenu::EnableHideBtn(bool)
{
    return NotBuilt("TopMenu::EnableHideBtn");
}

void TopMenu::ToggleQuickMenu(bool)
{
    return NotBuilt("TopMenu::ToggleQuickMenu");
}

bool TopMenu::IsShowQuickMenu() const
{
    return NotBuilt("TopMenu::IsShowQuickMenu", false);
}
