#pragma once
// The small parts of the option screen.
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "core/ids/controls.h"
#include "engine/scene/Child.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

// The heading of a group of rows.
class UIUnit_OptionSettingTitleItem : public UIBase {
public:
    void SetTitleText(std::string text) { m_txtTitle->text = std::move(text); }

private:
    Child<Text> m_txtTitle;
    FIELDS_OF(UIUnit_OptionSettingTitleItem, UIBase, m_txtTitle)
};

// The tab that opens a page.
class UIUnit_OptionSettingTab : public UIBase {
public:
    OptionSettingTabType TabType() const { return m_tabType; }

    Toggle* ToggleTab() const { return m_toggleTab; }

private:
    OptionSettingTabType m_tabType = OptionSettingTabType::None;
    Ref<Toggle> m_toggleTab;
    FIELDS_OF(UIUnit_OptionSettingTab, UIBase, m_tabType, m_toggleTab)
};

// The page of one tab.
class UIPage_OptionSettingGroup : public UIBase {
public:
    OptionSettingTabType TabType() const { return m_tabType; }

    // The parent of the page's rows.
    Transform* RootTransform() const { return m_trRoot; }

private:
    OptionSettingTabType m_tabType = OptionSettingTabType::None;
    Ref<Transform> m_trRoot;
    FIELDS_OF(UIPage_OptionSettingGroup, UIBase, m_tabType, m_trRoot)
};
