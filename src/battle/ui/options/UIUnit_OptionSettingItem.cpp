#include "battle/ui/options/UIUnit_OptionSettingItem.h"

#include "core/ids/controls.h"

REGISTER(UIUnit_OptionSettingItem);

void UIUnit_OptionSettingItem::SetActiveByType(OptionSettingItemType type)
{
    m_itemType = type;
    m_objOnOffArea->SetActive(type == OptionSettingItemType::OnOffToggle);
    m_objDropdownArea->SetActive(type == OptionSettingItemType::Dropdown);
    m_objSliderArea->SetActive(type == OptionSettingItemType::Slider);
    m_objButtonArea->SetActive(type == OptionSettingItemType::Button);
    m_objRadioButtonArea->SetActive(type == OptionSettingItemType::RadioButton);
    m_objKeySetupArea->SetActive(type == OptionSettingItemType::KeySetup);
    ChangeTitleSizeByType(type);
}

void UIUnit_OptionSettingItem::ChangeTitleSizeByType(OptionSettingItemType type)
{
    const bool isWideControl = type == OptionSettingItemType::Slider || type == OptionSettingItemType::RadioButton;
    m_rectTitleArea->SetWidth(isWideControl ? m_titleTextSmallWidth : m_titleTextBigWidth);
}

void UIUnit_OptionSettingItem::SetOnOffToggleItem(bool init, std::function<void(bool)> callback)
{
    SetActiveByType(OptionSettingItemType::OnOffToggle);
    SetValue(init);
    m_onChangedToggle = std::move(callback);
}

void UIUnit_OptionSettingItem::SetDropdownItem(int32_t init, std::vector<std::string> options,
                                               std::function<void(int32_t)> callback)
{
    SetActiveByType(OptionSettingItemType::Dropdown);
    m_dropdown->options = std::move(options);
    SetValue(init);
    m_onChangedDropdown = std::move(callback);
}

void UIUnit_OptionSettingItem::SetSliderItem(int32_t init, int32_t maxStep, std::function<void(int32_t)> callback)
{
    SetActiveByType(OptionSettingItemType::Slider);
    m_slider->wholeNumbers = true;
    m_slider->minimum = 0;
    m_slider->maximum = float(maxStep);
    SetValue(init);
    m_onChangedSlider = std::move(callback);
}

void UIUnit_OptionSettingItem::SetButtonItem(std::string text, std::function<void()> callback)
{
    SetActiveByType(OptionSettingItemType::Button);
    m_txtButton->text = std::move(text);
    m_onClickButton = std::move(callback);
}

void UIUnit_OptionSettingItem::SetRadioButtonItem(int32_t init, const std::vector<std::string>& choices,
                                                  std::function<void(int32_t)> callback)
{
    SetActiveByType(OptionSettingItemType::RadioButton);
    if (choices.size() == 4)
        m_radioGrid->cellSize = {180, 80};
    if (choices.size() == 3)
        m_radioGrid->cellSize = {230, 80};
    for (size_t i = 0; i < m_toggleRadio.size(); ++i)
        m_toggleRadio[i]->object->SetActive(i < choices.size());
    for (size_t i = 0; i < std::min(choices.size(), m_txtRadio.size()); ++i)
        m_txtRadio[i]->text = choices[i];
    SetValue(init);
    m_onClickRadioButton = std::move(callback);
}

void UIUnit_OptionSettingItem::SetKeySetupItem(std::string text, ids::KeySettingType action,
                                               std::function<void(ids::KeySettingType)> callback)
{
    SetActiveByType(OptionSettingItemType::KeySetup);
    SetKeySetupText(std::move(text));
    m_keySettingType = action;
    m_onClickKeySetup = std::move(callback);
}

void UIUnit_OptionSettingItem::SetValue(int32_t value)
{
    switch (m_itemType) {
    case OptionSettingItemType::OnOffToggle: return (value == 1 ? m_toggleOn : m_toggleOff)->SetQuietly(true);
    case OptionSettingItemType::Dropdown: return m_dropdown->SetQuietly(value);
    case OptionSettingItemType::Slider: return m_slider->SetQuietly(float(value));
    case OptionSettingItemType::RadioButton:
        if (Toggle* choice = RadioButton(value))
            choice->SetQuietly(true);
        return;
    default: return;
    }
}

Toggle* UIUnit_OptionSettingItem::RadioButton(int32_t index) const
{
    return index >= 0 && index < std::ssize(m_toggleRadio) ? m_toggleRadio[index].Get() : nullptr;
}

void UIUnit_OptionSettingItem::InteractableRadioButton(int32_t index, bool interactable)
{
    if (Toggle* choice = RadioButton(index))
        choice->interactable = interactable;
}

void UIUnit_OptionSettingItem::SetKeySetupTextColor(OptionKeySetupColorType type)
{
    m_txtKeySetup->color = type == OptionKeySetupColorType::Nothing   ? m_keyNoneColor
                           : type == OptionKeySetupColorType::Changed ? m_keyChangedColor
                                                                      : m_keyDefaultColor;
}

void UIUnit_OptionSettingItem::OnClickToggleOn()
{
    if (m_toggleOn->Current() && m_onChangedToggle)
        m_onChangedToggle(true);
}

void UIUnit_OptionSettingItem::OnClickToggleOff()
{
    if (m_toggleOff->Current() && m_onChangedToggle)
        m_onChangedToggle(false);
}

void UIUnit_OptionSettingItem::OnChangedValueDropdown(int32_t value)
{
    if (m_onChangedDropdown)
        m_onChangedDropdown(value);
}

void UIUnit_OptionSettingItem::OnChangedValueSlider(float value)
{
    if (m_onChangedSlider)
        m_onChangedSlider(int32_t(value));
}

void UIUnit_OptionSettingItem::OnClickSliderPlusButton()
{
    m_slider->Set(m_slider->Current() + 1);
}

void UIUnit_OptionSettingItem::OnClickSliderMinusButton()
{
    m_slider->Set(m_slider->Current() - 1);
}

void UIUnit_OptionSettingItem::OnClickButton()
{
    if (m_onClickButton)
        m_onClickButton();
}

void UIUnit_OptionSettingItem::OnClickRadioButton(int32_t index)
{
    const Toggle* choice = RadioButton(index);
    if (choice && choice->Current() && m_onClickRadioButton)
        m_onClickRadioButton(index);
}

void UIUnit_OptionSettingItem::OnClickKeySetup()
{
    if (m_onClickKeySetup)
        m_onClickKeySetup(m_keySettingType);
}

// --- Nothing calls these yet ---

void UIUnit_OptionSettingItem::SetInteractableToggleOnOff(bool interactable)
{
    m_toggleOn->interactable = interactable;
    m_toggleOff->interactable = interactable;
}
