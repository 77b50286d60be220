#include "battle/ui/layout/UIUnit_ControlSettingButton.h"

#include "app/ui/UIManager.h"
#include "app/widgets/Canvas_Tools.h"
#include "core/ids/controls.h"
#include "core/math/FloatCompare.h"
#include "engine/ui/Canvas.h"

#include <algorithm>

REGISTER(UIUnit_ControlSettingButton);

void UIUnit_ControlSettingButton::OnTemplateRead()
{
    m_scaleMin = std::max(m_scaleMin, 0.0f);
    m_scaleMax = std::max(m_scaleMax, m_scaleMin);
}

void UIUnit_ControlSettingButton::SetCallback(ControlAction click, ControlAction plusScale, ControlAction minusScale)
{
    onClick = std::move(click);
    onClickPlusScale = std::move(plusScale);
    onClickMinusScale = std::move(minusScale);
}

void UIUnit_ControlSettingButton::SetDragCallback(ControlAction beginDrag, std::function<void()> drag,
                                                  std::function<void()> endDrag)
{
    onBeginDrag = std::move(beginDrag);
    onDrag = std::move(drag);
    onEndDrag = std::move(endDrag);
}

// --- Markers ---

void UIUnit_ControlSettingButton::ResetUI()
{
    DragMode = DragModeType::None;
    m_isDragging = false;
    ShowTouchArea(false);
    ShowTouchDisableArea(false);
    ShowSelectArea(false);
    ShowScaleInfo(false);
}

void UIUnit_ControlSettingButton::ChangeScaleInfoPosition(bool isUp)
{
    RectTransform* label = m_objScaleInfo->GetOrAdd<RectTransform>();
    label->pivot = {0.5f, isUp ? 0.0f : 1.0f};
    label->position = isUp ? m_scaleInfoUpPosition : m_scaleInfoDownPosition;
}

void UIUnit_ControlSettingButton::UpdateScaleText()
{
    constexpr float nearLimit = 0.005f;
    const float scale = transform->LocalScale().x;
    if (scale > m_scaleMax - nearLimit)
        m_txtScale->text = "MAX";
    else if (scale < m_scaleMin + nearLimit)
        m_txtScale->text = "MIN";
    else
        m_txtScale->text = std::to_string(FloatConvert::RoundToInt(scale * 100)) + "%";
}

// --- Place and size ---

void UIUnit_ControlSettingButton::SetScale(float value)
{
    const float scale = std::clamp(value, m_scaleMin, m_scaleMax);
    transform->SetLocalScale({scale, scale, 1});
}

bool UIUnit_ControlSettingButton::IsOutOfScreen() const
{
    return !m_ignoreOutScreen && Canvas_Tools::IsOutOfScreen(*m_rectTouchArea);
}

bool UIUnit_ControlSettingButton::IsAllowPlace(const IControlSettingable* other) const
{
    return !IsRunning() || !Covers(other, *m_rectTouchArea);
}

bool UIUnit_ControlSettingButton::Covers(const IControlSettingable* control, const RectTransform& area)
{
    const auto* button = dynamic_cast<const UIUnit_ControlSettingButton*>(control);
    return button && Canvas_Tools::GetBounds(area).Intersects(Canvas_Tools::GetBounds(*button->m_rectTouchArea));
}

bool UIUnit_ControlSettingButton::IsScaleDragArea(float x, float y) const
{
    if (m_scaleAreaRatio <= 0)
        return false;
    const std::array<Vec3, 4> corners = m_rectTouchArea->WorldCorners();
    const Vec3 bottomLeft = Canvas_Tools::ToScreen(*m_rectTouchArea, corners[0]);
    const Vec3 topRight = Canvas_Tools::ToScreen(*m_rectTouchArea, corners[2]);
    const Vec3 middle = (bottomLeft + topRight) / 2;
    const Vec3 reach = (topRight - middle) * m_scaleAreaRatio;
    return std::abs(x - middle.x) > reach.x && std::abs(y - middle.y) > reach.y;
}

// --- Taps and drags ---

void UIUnit_ControlSettingButton::OnPointerClick(const PointerEvent&)
{
    // The finger that ends a drag also counts as a tap, which would select the button before its place is checked.
    if (!m_isDragging)
        OnClick();
}

void UIUnit_ControlSettingButton::OnClick()
{
    if (onClick)
        onClick(m_controlType);
}

void UIUnit_ControlSettingButton::OnClickPlusScale()
{
    if (onClickPlusScale)
        onClickPlusScale(m_controlType);
}

void UIUnit_ControlSettingButton::OnClickMinusScale()
{
    if (onClickMinusScale)
        onClickMinusScale(m_controlType);
}

void UIUnit_ControlSettingButton::OnBeginDrag(const PointerEvent& event)
{
    if (DragMode == DragModeType::None)
        return;
    m_isDragging = true;
    m_beginDragData = ControlSettingableExtension::ToData(*this);
    m_beginDragLocalScale = transform->LocalScale();
    m_beginDragMouseScreenPoint = event.start;
    m_beginDragRectScreenPoint = Canvas_Tools::ToScreen(*ThisRectTransform(), transform->Position());
    transform->SetSiblingIndex(-1);
    if (onBeginDrag)
        onBeginDrag(m_controlType);
}

void UIUnit_ControlSettingButton::OnDrag(const PointerEvent& event)
{
    if (!m_isDragging)
        return;
    if (DragMode == DragModeType::Scale)
        OnDragScale(event);
    else
        OnDragPosition(event);
    if (onDrag)
        onDrag();
}

void UIUnit_ControlSettingButton::OnDragScale(const PointerEvent& event)
{
    const bool isLeftGrip = m_beginDragRectScreenPoint.x > m_beginDragMouseScreenPoint.x;
    const float outwards = (m_beginDragMouseScreenPoint.x - event.position.x) * (isLeftGrip ? 1.0f : -1.0f);
    SetScale(m_beginDragLocalScale.x * std::max(1 + m_scaleSpeed * SCALE_SPPED_UNIT * outwards, 0.0f));
    UpdateScaleText();
}

void UIUnit_ControlSettingButton::OnDragPosition(const PointerEvent& event)
{
    RectTransform* rect = ThisRectTransform();
    rect->position = rect->position + event.delta / UIManager::Instance->m_rootCanvas->ScaleFactor();
}

void UIUnit_ControlSettingButton::OnEndDrag(const PointerEvent&)
{
    if (std::exchange(m_isDragging, false) && onEndDrag)
        onEndDrag();
}

void UIUnit_ControlSettingButton::ReturnToDragStartState(Transform* leftAnchor, Transform* rightAnchor)
{
    if (m_beginDragData.IsNone())
        return;
    ControlSettingableExtension::SetPosition(*this, m_beginDragData, leftAnchor, rightAnchor);
    m_beginDragData.Reset();
}
