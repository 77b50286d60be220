#pragma once
#include "app/ui/UIBase.h"
#include "battle/ui/layout/IControlSettingArea.h"
#include "core/ids/controls.h"
#include "data/model/controls/IControlSettingable.h"
#include "engine/scene/Child.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

// Stands for one control in the layout editor. Once it has a drag mode, a drag moves or scales it.
class UIUnit_ControlSettingButton : public UIBase,
                                    public IControlSettingable,
                                    public IControlSettingArea,
                                    public TapHandler,
                                    public DragHandler {
public:
    using ControlAction = std::function<void(ControlSettingType)>;

    // The change of scale for one pixel of a drag at speed 1, and for one tap on plus or minus.
    static constexpr float SCALE_SPPED_UNIT = 0.01f;

    RectTransform* ThisRectTransform() const override { return thisTransform_canvas(); }

    RectTransform* TargetRectTransform() const override { return thisTransform_canvas(); }

    ControlSettingType ControlType() const override { return m_controlType; }

    RectTransform* TouchAreaRectTransform() const { return m_rectTouchArea; }

    void SetCallback(ControlAction click, ControlAction plusScale, ControlAction minusScale);
    void SetDragCallback(ControlAction beginDrag, std::function<void()> drag, std::function<void()> endDrag);

    // --- Markers ---

    // Hides every marker, and ends the drag mode.
    void ResetUI();

    void ShowTouchArea(bool show) { m_objTouchEnable->SetActive(show); }

    void ShowTouchDisableArea(bool show) { m_objTouchDisable->SetActive(show); }

    void ShowSelectArea(bool show) { m_objSelectArea->SetActive(show); }

    void ShowScaleInfo(bool show) { m_objScaleInfo->SetActive(show); }

    bool IsActiveSelectArea() const { return m_objSelectArea->IsActiveInHierarchy(); }

    void ChangeScaleInfoPosition(bool isUp);
    void UpdateScaleText();

    // --- Place and size ---

    // The value is clamped to the button's limits.
    void SetScale(float value);

    bool IsAllowScale(float value) const { return value >= m_scaleMin && value <= m_scaleMax; }

    bool IsOutOfScreen() const;
    bool IsAllowPlace(const IControlSettingable* other) const override;

    // Tells whether `control` is an editor button whose touch area overlaps or touches `area`.
    static bool Covers(const IControlSettingable* control, const RectTransform& area);

    // Tells whether the point of the screen lies in one of the four corners, where a drag scales.
    bool IsScaleDragArea(float x, float y) const;

    // --- Dragging ---

    void SetDragMode(DragModeType mode) { DragMode = mode; }

    bool IsDragging() const { return m_isDragging; }

    // Where the finger of the last drag went down, in pixels.
    Vec2 BeginDragPoint() const { return m_beginDragMouseScreenPoint; }

    // Takes the last drag back. Does nothing when it has been taken back already.
    void ReturnToDragStartState(Transform* leftAnchor, Transform* rightAnchor);

    void OnClick();
    void OnClickPlusScale();
    void OnClickMinusScale();
    void OnPointerClick(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnTemplateRead() override;

    DragModeType DragMode = DragModeType::None;

private:
    void OnDragScale(const PointerEvent& event);
    void OnDragPosition(const PointerEvent& event);

    ControlAction onClick;
    ControlAction onClickPlusScale;
    ControlAction onClickMinusScale;
    ControlAction onBeginDrag;
    std::function<void()> onDrag;
    std::function<void()> onEndDrag;

    bool m_isDragging = false;
    ControlSettingData m_beginDragData;
    Vec3 m_beginDragLocalScale;
    Vec2 m_beginDragMouseScreenPoint;
    Vec3 m_beginDragRectScreenPoint;

    ControlSettingType m_controlType{};
    float m_scaleSpeed = 1; // a factor on the growth while a corner is dragged

    // The share of the touch area's width and height that lies between the corners. With 0, no drag scales.
    float m_scaleAreaRatio = 0;

    float m_scaleMin = 0.5f; // the limits of the player's choice; 1 is the original size
    float m_scaleMax = 1.5f;
    Vec2 m_scaleInfoUpPosition; // where the label with the size goes, above the button or below it
    Vec2 m_scaleInfoDownPosition;
    bool m_ignoreOutScreen = false; // may be saved when it lies partly outside the screen

    Child<RectTransform> m_rectTouchArea;
    Child<SceneObject> m_objTouchEnable;
    Child<SceneObject> m_objTouchDisable;
    Child<SceneObject> m_objSelectArea;
    Child<SceneObject> m_objScaleInfo;
    Child<Text> m_txtScale;
    FIELDS_OF(UIUnit_ControlSettingButton, UIBase, m_controlType, m_scaleSpeed, m_scaleAreaRatio, m_scaleMin,
              m_scaleMax, m_scaleInfoUpPosition, m_scaleInfoDownPosition, m_ignoreOutScreen, m_rectTouchArea,
              m_objTouchEnable, m_objTouchDisable, m_objSelectArea, m_objScaleInfo, m_txtScale)
    METHODS(UIUnit_ControlSettingButton, OnClickPlusScale, OnClickMinusScale)
};
