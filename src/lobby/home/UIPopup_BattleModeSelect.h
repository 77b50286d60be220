#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/PopupBase.h"
#include "data/model/match/BattleModeData.h"
#include "engine/ui/GridCell.h"

class ColorChanger;
class UIButton;
class UIUnit_HelpButton;

// One mode of the selection: its picture, its name, and whether it can be entered now.
class UIUnit_BattleModeSelect : public GridCell, public IHandleMessage {
public:
    void UpdateContent(const BattleModeData& mode);
    void ShowToolTip(bool show);

    void HandleMessage(const Telegram&) override { SetState(); }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void SetButtonSound();
    void RefreshUI();
    void SetState();
    void SetTextColor();
    void OnClickSlot();

    void OnClickToolTip() { ShowToolTip(!m_showTooltip); }

    std::optional<BattleModeData> m_data;
    bool m_showTooltip = false;

    // The slot shows a countdown.
    bool m_updateState = false;

    Child<RawImage> m_rawThumbnail;
    Child<Text> m_txtName;
    Child<Text> m_txtDesc;
    Child<SceneObject> m_objLock;
    Child<SceneObject> m_objClose;
    Child<SceneObject> m_objPenalty;
    Child<SceneObject> m_objToolTip;
    Child<Text> m_txtTime;
    Child<Text> m_txtLockDesc;
    Child<ColorChanger> m_colorChanger;
    Child<UIButton> m_button;
    FIELDS_OF(UIUnit_BattleModeSelect, GridCell, m_rawThumbnail, m_txtName, m_txtDesc, m_objLock, m_objClose,
              m_objPenalty, m_objToolTip, m_txtTime, m_txtLockDesc, m_colorChanger, m_button)
    METHODS(UIUnit_BattleModeSelect, (OnClickSlot, m_button), OnClickToolTip)
};

// Lists the battle modes. Up to three stand side by side; more of them scroll.
class UIPopup_BattleModeSelect : public PopupBase {
public:
    void Initialize() override;
    void OnFrame() override;
    void SetData(std::vector<BattleModeData> modes);
    void SetHelpIndex(int32_t index);

private:
    static constexpr size_t ModesSideBySide = 3;

    Child<ScrollGrid> m_scrollView;
    Child<SceneObject> m_gridRoot;
    Child<UIUnit_HelpButton> m_helpButton;

    // The fourth is never shown, but a template without it shows no mode beyond the third.
    std::vector<Child<UIUnit_BattleModeSelect>> m_unitSlots = Parts<UIUnit_BattleModeSelect>(4);
    FIELDS_OF(UIPopup_BattleModeSelect, PopupBase, m_scrollView, m_gridRoot, m_helpButton, m_unitSlots)
};
