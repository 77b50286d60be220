#pragma once
#include "engine/base/Object.h"

#include <string>

class UIUnit_TopMenu;

// Drives the top menu. Screens reach it through the UIManager.
class TopMenu {
public:
    explicit TopMenu(UIUnit_TopMenu* unit);

    void Release();
    void SetContentsName(const std::string& name);
    void EnableBackButton(bool enable);
    void SetHelpIndex(int32_t index);
    void EnableTopMenu(bool enable);
    void SetCurrencyInfo();
    void Toggle();
    void EnableHideBtn(bool enable);
    bool IsShowQuickMenu() const;
    void ToggleQuickMenu(bool show);

    Ref<UIUnit_TopMenu> m_topMenu;
};
