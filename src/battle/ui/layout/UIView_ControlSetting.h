#pragma once
#include "battle/ui/layout/UIUnit_ControlSettingBanArea.h"
#include "battle/ui/layout/UIUnit_ControlSettingButton.h"

class ControlSettingStorage;

// The screen on which the player moves and resizes the controls of a battle. The history of changes and the stored
// layout belong to whoever opens it.
class UIView_ControlSetting : public UIBase {
public:
    using Action = std::function<void()>;
    using EditorButton = UIUnit_ControlSettingButton;
    using ControlAction = EditorButton::ControlAction;

    void SetCallback(Action exit, Action reset, Action save, Action undo, Action redo);

    // The back key does what the exit button does, which asks about unsaved changes.
    bool EscapeEvent() override;

    // Gives every editor button the same callbacks.
    void SetButtonCallback(const ControlAction& beginDrag, const Action& drag, const Action& endDrag,
                           const ControlAction& click, const ControlAction& plusScale, const ControlAction& minusScale);

    // Sets the buttons' callbacks to those that select, move and scale them, and that take back what overlaps or leaves
    // the screen. `changed` runs after each change that is kept.
    void StartEditing(Action changed);

    // Both lists include hidden parts, and are gathered once.
    const std::vector<Ref<EditorButton>>& ControlSettingButtons();
    const std::vector<Ref<UIUnit_ControlSettingBanArea>>& ControlSettingBanAreas();

    // These return the first match, or null.
    EditorButton* FindButton(ControlSettingType type);
    EditorButton* FindSelectedButton();

    // --- The layout ---

    ControlSettingStorage CurrentLayout();

    // A button that the layout has no record of keeps its place.
    void SetButtonPositionAll(const ControlSettingStorage& storage);

    void SetButtonPosition(ControlSettingType type, const ControlSettingData& data);

    // Tells whether the button is clear of all others, and of the ban areas that are shown.
    bool IsAllowPlace(const EditorButton* target);

    // --- Markers ---

    // Marks each other button as clear of the target or in its way.
    void SetIntersectButtonAreas(const EditorButton* target);

    void ResetButtonUI();
    void ShowAllTouchArea(bool show);

    void ShowBanArea(bool show) { m_objBanArea->SetActive(show); }

    void SetDimUndo(bool dim) { m_objUndoDim->SetActive(dim); }

    void SetDimRedo(bool dim) { m_objRedoDim->SetActive(dim); }

    void SetDimSave(bool dim) { m_objSaveDim->SetActive(dim); }

    void SetDimReset(bool dim) { m_objResetDim->SetActive(dim); }

private:
    void Select(EditorButton& button);
    void BeginDrag(EditorButton& button);
    void ShowPlacement(EditorButton& button);
    bool Fits(const EditorButton& button);

    // Both return whether the change was kept.
    bool Drop(EditorButton& button);
    bool StepScale(EditorButton& button, float step);

    void OnClickExit() { Run(onExit); }

    void OnClickReset() { Run(onReset); }

    void OnClickSave() { Run(onSave); }

    void OnClickUndo() { Run(onUndo); }

    void OnClickRedo() { Run(onRedo); }

    static void Run(Action action);

    Action onExit;
    Action onReset;
    Action onSave;
    Action onUndo;
    Action onRedo;
    std::vector<Ref<EditorButton>> m_buttons;
    std::vector<Ref<UIUnit_ControlSettingBanArea>> m_banAreas;

    Child<RectTransform> m_rectBottomLeft;
    Child<RectTransform> m_rectBottomRight;
    Child<SceneObject> m_objUndoDim;
    Child<SceneObject> m_objRedoDim;
    Child<SceneObject> m_objSaveDim;
    Child<SceneObject> m_objResetDim;
    Child<SceneObject> m_objBanArea;
    FIELDS_OF(UIView_ControlSetting, UIBase, m_rectBottomLeft, m_rectBottomRight, m_objUndoDim, m_objRedoDim,
              m_objSaveDim, m_objResetDim, m_objBanArea)
    METHODS(UIView_ControlSetting, OnClickExit, OnClickReset, OnClickSave, OnClickUndo, OnClickRedo)
};
