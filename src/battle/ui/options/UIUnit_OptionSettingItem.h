#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "engine/scene/Child.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

// One row of the option screen: a title, and one of six kinds of control. Its callback hears only what the player does,
// never what code sets.
class UIUnit_OptionSettingItem : public UIBase {
public:
    void SetTitleText(std::string text) { m_txtTitle->text = std::move(text); }

    void SetSettingType(ids::SettingType type) { m_settingType = type; }

    ids::SettingType SettingType() const { return m_settingType; }

    // Is None unless this is the row of a key.
    ids::KeySettingType KeySettingType() const { return m_keySettingType; }

    // Each of these makes the row one kind of control.
    void SetOnOffToggleItem(bool init, std::function<void(bool)> callback);
    void SetDropdownItem(int32_t init, std::vector<std::string> options, std::function<void(int32_t)> callback);
    void SetSliderItem(int32_t init, int32_t maxStep, std::function<void(int32_t)> callback);
    void SetButtonItem(std::string text, std::function<void()> callback);
    void SetRadioButtonItem(int32_t init, const std::vector<std::string>& choices,
                            std::function<void(int32_t)> callback);
    void SetKeySetupItem(std::string text, ids::KeySettingType action,
                         std::function<void(ids::KeySettingType)> callback);

    // Rows with a button or a key ignore this.
    void SetValue(int32_t value);

    void InteractableRadioButton(int32_t index, bool interactable);

    void SetKeySetupText(std::string text) { m_txtKeySetup->text = std::move(text); }

    void SetActiveKeySetupTooltip(bool active) { m_objKeySetupTooltipArea->SetActive(active); }

    void SetKeySetupTextColor(OptionKeySetupColorType type);

    // Nothing calls this yet.
    void SetInteractableToggleOnOff(bool interactable);

private:
    void SetActiveByType(OptionSettingItemType type);
    void ChangeTitleSizeByType(OptionSettingItemType type);
    Toggle* RadioButton(int32_t index) const;

    void OnClickToggleOn();
    void OnClickToggleOff();
    void OnChangedValueDropdown(int32_t value);
    void OnChangedValueSlider(float value);
    void OnClickSliderPlusButton();
    void OnClickSliderMinusButton();
    void OnClickButton();
    void OnClickRadioButton(int32_t index);
    void OnClickKeySetup();

    ids::SettingType m_settingType{};
    OptionSettingItemType m_itemType{};
    ids::KeySettingType m_keySettingType{};

    std::function<void(bool)> m_onChangedToggle;
    std::function<void(int32_t)> m_onChangedDropdown;
    std::function<void(int32_t)> m_onChangedSlider;
    std::function<void()> m_onClickButton;
    std::function<void(int32_t)> m_onClickRadioButton;
    std::function<void(ids::KeySettingType)> m_onClickKeySetup;

    float m_titleTextSmallWidth = 270; // beside a slider or radio buttons, in the units of the canvas
    float m_titleTextBigWidth = 480;   // beside all else
    Color m_keyDefaultColor;
    Color m_keyNoneColor;    // no key is set
    Color m_keyChangedColor; // another key than the saved one

    Child<RectTransform> m_rectTitleArea;
    Child<Text> m_txtTitle;
    Child<SceneObject> m_objOnOffArea;
    Child<Toggle> m_toggleOn;
    Child<Toggle> m_toggleOff;
    Child<SceneObject> m_objDropdownArea;
    Child<Dropdown> m_dropdown;
    Child<SceneObject> m_objSliderArea;
    Child<Slider> m_slider;
    Child<SceneObject> m_objButtonArea;
    Child<Text> m_txtButton;
    Child<SceneObject> m_objRadioButtonArea;
    Child<Layout> m_radioGrid;
    std::vector<Child<Toggle>> m_toggleRadio = Parts<Toggle>(4);
    std::vector<Child<Text>> m_txtRadio = Parts<Text>(4);
    Child<SceneObject> m_objKeySetupArea;
    Child<Text> m_txtKeySetup;
    Child<SceneObject> m_objKeySetupTooltipArea;
    FIELDS_OF(UIUnit_OptionSettingItem, UIBase, m_titleTextSmallWidth, m_titleTextBigWidth, m_keyDefaultColor,
              m_keyNoneColor, m_keyChangedColor, m_rectTitleArea, m_txtTitle, m_objOnOffArea, m_toggleOn, m_toggleOff,
              m_objDropdownArea, m_dropdown, m_objSliderArea, m_slider, m_objButtonArea, m_txtButton,
              m_objRadioButtonArea, m_radioGrid, m_toggleRadio, m_txtRadio, m_objKeySetupArea, m_txtKeySetup,
              m_objKeySetupTooltipArea)
    METHODS(UIUnit_OptionSettingItem, (OnClickToggleOn, m_toggleOn), (OnClickToggleOff, m_toggleOff),
            (OnChangedValueDropdown, m_dropdown), (OnChangedValueSlider, m_slider), OnClickSliderPlusButton,
            OnClickSliderMinusButton, OnClickButton, (OnClickRadioButton, m_toggleRadio), OnClickKeySetup)
};
