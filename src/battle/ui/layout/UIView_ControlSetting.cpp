#include "battle/ui/layout/UIView_ControlSetting.h"

#include "app/widgets/Canvas_Tools.h"
#include "core/ids/controls.h"
#include "core/math/FloatCompare.h"
#include "data/model/controls/ControlSettingStorage.h"

REGISTER(UIView_ControlSetting, "V_ControlSetting_canvas");

void UIView_ControlSetting::SetCallback(Action exit, Action reset, Action save, Action undo, Action redo)
{
    onExit = std::move(exit);
    onReset = std::move(reset);
    onSave = std::move(save);
    onUndo = std::move(undo);
    onRedo = std::move(redo);
}

bool UIView_ControlSetting::EscapeEvent()
{
    Run(onExit);
    return onExit != nullptr;
}

void UIView_ControlSetting::SetButtonCallback(const ControlAction& beginDrag, const Action& drag, const Action& endDrag,
                                              const ControlAction& click, const ControlAction& plusScale,
                                              const ControlAction& minusScale)
{
    for (EditorButton* button : ControlSettingButtons()) {
        button->SetCallback(click, plusScale, minusScale);
        button->SetDragCallback(beginDrag, drag, endDrag);
    }
}

void UIView_ControlSetting::Run(Action action)
{
    if (action)
        action();
}

const std::vector<Ref<UIUnit_ControlSettingButton>>& UIView_ControlSetting::ControlSettingButtons()
{
    if (m_buttons.empty())
        m_buttons = object->FindAllBelow<EditorButton>(Which::All);
    return m_buttons;
}

const std::vector<Ref<UIUnit_ControlSettingBanArea>>& UIView_ControlSetting::ControlSettingBanAreas()
{
    if (m_banAreas.empty())
        m_banAreas = object->FindAllBelow<UIUnit_ControlSettingBanArea>(Which::All);
    return m_banAreas;
}

UIUnit_ControlSettingButton* UIView_ControlSetting::FindButton(ControlSettingType type)
{
    for (EditorButton* button : ControlSettingButtons())
        if (button->ControlType() == type)
            return button;
    return nullptr;
}

UIUnit_ControlSettingButton* UIView_ControlSetting::FindSelectedButton()
{
    for (EditorButton* button : ControlSettingButtons())
        if (button->IsActiveSelectArea())
            return button;
    return nullptr;
}

// --- The layout ---

ControlSettingStorage UIView_ControlSetting::CurrentLayout()
{
    std::vector<ControlSettingData> records;
    for (const EditorButton* button : ControlSettingButtons())
        records.push_back(ControlSettingableExtension::ToData(*button));
    return ControlSettingStorage::Create(records);
}

void UIView_ControlSetting::SetButtonPositionAll(const ControlSettingStorage& storage)
{
    for (EditorButton* button : ControlSettingButtons()) {
        if (const ControlSettingData record = storage.Find(button->ControlType()); !record.IsNone())
            SetButtonPosition(record.controlType, record);
        button->UpdateScaleText();
    }

    // The selected button's scale label may have to change sides.
    if (EditorButton* selected = FindSelectedButton())
        Select(*selected);
}

void UIView_ControlSetting::SetButtonPosition(ControlSettingType type, const ControlSettingData& data)
{
    for (const EditorButton* button : ControlSettingButtons())
        if (button->ControlType() == type)
            ControlSettingableExtension::SetPosition(*button, data, m_rectBottomLeft->transform,
                                                     m_rectBottomRight->transform);
}

bool UIView_ControlSetting::IsAllowPlace(const EditorButton* target)
{
    for (const EditorButton* other : ControlSettingButtons())
        if (other != target && !other->IsAllowPlace(target))
            return false;
    for (const UIUnit_ControlSettingBanArea* area : ControlSettingBanAreas())
        if (!area->IsAllowPlace(target))
            return false;
    return true;
}

// --- Markers ---

void UIView_ControlSetting::SetIntersectButtonAreas(const EditorButton* target)
{
    for (EditorButton* other : ControlSettingButtons()) {
        if (other == target)
            continue;
        const bool isClear = other->IsAllowPlace(target);
        other->ShowTouchArea(isClear);
        other->ShowTouchDisableArea(!isClear);
    }
}

void UIView_ControlSetting::ResetButtonUI()
{
    for (EditorButton* button : ControlSettingButtons()) {
        // Another finger may still drag this button, and nobody will check the place where it leaves it.
        if (button->IsDragging())
            button->ReturnToDragStartState(m_rectBottomLeft->transform, m_rectBottomRight->transform);
        button->ResetUI();
    }
}

void UIView_ControlSetting::ShowAllTouchArea(bool show)
{
    for (EditorButton* button : ControlSettingButtons()) {
        button->ShowTouchArea(show);
        button->ShowTouchDisableArea(false);
    }
}

// --- Editing ---

void UIView_ControlSetting::StartEditing(Action changed)
{
    const auto stepScale = [this, changed](float step) {
        return [=, this](ControlSettingType type) {
            if (StepScale(*FindButton(type), step))
                Run(changed);
        };
    };
    const auto drag = [this] {
        if (EditorButton* button = FindSelectedButton())
            ShowPlacement(*button);
    };
    const auto drop = [this, changed] {
        if (EditorButton* button = FindSelectedButton(); button && Drop(*button))
            Run(changed);
    };
    SetButtonCallback([this](ControlSettingType type) { BeginDrag(*FindButton(type)); }, drag, drop,
                      [this](ControlSettingType type) { Select(*FindButton(type)); },
                      stepScale(EditorButton::SCALE_SPPED_UNIT), stepScale(-EditorButton::SCALE_SPPED_UNIT));
    ShowBanArea(false);
    ResetButtonUI();
}

void UIView_ControlSetting::Select(EditorButton& button)
{
    // Below this share of the screen's height, the scale label has no room under the button.
    constexpr float lowestForLabel = 0.1f;
    ShowBanArea(false);
    ResetButtonUI();
    button.transform->SetSiblingIndex(-1);
    button.SetDragMode(DragModeType::Position);
    button.ShowTouchArea(true);
    button.ShowSelectArea(true);
    button.ShowScaleInfo(true);
    button.UpdateScaleText();
    const float bottom = Canvas_Tools::GetViewportCorners(*button.TouchAreaRectTransform())[0].y;
    button.ChangeScaleInfoPosition(bottom < lowestForLabel);
}

void UIView_ControlSetting::BeginDrag(EditorButton& button)
{
    const bool isScaling = button.IsScaleDragArea(button.BeginDragPoint().x, button.BeginDragPoint().y);
    button.SetDragMode(isScaling ? DragModeType::Scale : DragModeType::Position);
    button.ShowScaleInfo(isScaling);
    ShowAllTouchArea(true);
    ShowBanArea(true);
}

bool UIView_ControlSetting::Fits(const EditorButton& button)
{
    return IsAllowPlace(&button) && !button.IsOutOfScreen();
}

void UIView_ControlSetting::ShowPlacement(EditorButton& button)
{
    const bool fits = Fits(button);
    SetIntersectButtonAreas(&button);
    button.ShowTouchArea(fits);
    button.ShowTouchDisableArea(!fits);
}

bool UIView_ControlSetting::Drop(EditorButton& button)
{
    const bool fits = Fits(button);
    const bool isLeft = ControlSettingableExtension::GetAnchorType(button) == AnchorType::BottomLeft;
    if (fits)
        button.transform->SetParent((isLeft ? m_rectBottomLeft : m_rectBottomRight)->transform, Keep::World);
    else
        button.ReturnToDragStartState(m_rectBottomLeft->transform, m_rectBottomRight->transform);
    Select(button);
    return fits;
}

bool UIView_ControlSetting::StepScale(EditorButton& button, float step)
{
    const float before = button.transform->LocalScale().x;
    const float wanted = FloatConvert::ToFourPlaces(before + step);
    if (!button.IsAllowScale(wanted))
        return false;
    button.SetScale(wanted);

    // Ban areas refuse a place only while they are shown.
    ShowBanArea(true);
    const bool isKept = step < 0 || Fits(button);
    if (!isKept)
        button.SetScale(before);
    Select(button);
    return isKept;
}
