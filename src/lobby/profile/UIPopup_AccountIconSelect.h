#pragma once
#include "app/ui/PopupBase.h"
#include "core/ids/lobby.h"
#include "data/model/profile/AccountIconViewData.h"
#include "engine/ui/GridCell.h"
#include "lobby/profile/UIUnit_AccountIcon.h"

// An icon or a frame in the chooser's grid.
class UIUnit_AccountIconSlot : public GridCell {
public:
    void UpdateContent(const AccountIconViewData& cell);

private:
    Child<SceneObject> m_objFrameGroup;
    Child<RawImage> m_rawIconBg;
    Child<RawImage> m_rawIcon;
    Child<SceneObject> m_objSelect;
    FIELDS_OF(UIUnit_AccountIconSlot, GridCell, m_objFrameGroup, m_rawIconBg, m_rawIcon, m_objSelect)
};

// Lets the player choose the account's icon and its frame.
class UIPopup_AccountIconSelect : public PopupBase {
public:
    // `confirm` runs when the server has accepted the choice.
    static void Open(Then<> confirm = {}) { OpenPopup(&UIPopup_AccountIconSelect::SetData, std::move(confirm)); }

private:
    // What one of the two tabs offers, and what the player has chosen there.
    struct Tab {
        AccountIconViewData chosen;

        // The default rows and then the owned items. Empty until the server has listed those.
        std::optional<std::vector<AccountIconViewData>> cells;
    };

    void SetData(Then<> confirm);
    void ShowTab(AccountIconType type);
    void TakeOwnedList(AccountIconType type);
    void Refresh();

    Tab& TabOf(AccountIconType type) { return type == AccountIconType::Icon ? m_icons : m_frames; }

    void OnClickIcon(bool isOn);
    void OnClickFrame(bool isOn);
    void OnSelectAccountIcon(int32_t entry);
    void OnConfirmApply();

    Then<> m_confirm;
    AccountIconType m_type = AccountIconType::Icon;
    Tab m_icons;
    Tab m_frames;

    Child<Toggle> m_toggleIcon;
    Child<Toggle> m_toggleFrame;
    Child<ScrollGrid> m_scrollView;
    Child<UIUnit_AccountIcon> m_unitPreview;
    Child<Text> m_txtName;
    Child<Button> m_btnOk;
    FIELDS_OF(UIPopup_AccountIconSelect, PopupBase, m_toggleIcon, m_toggleFrame, m_scrollView, m_unitPreview, m_txtName,
              m_btnOk)
    METHODS(UIPopup_AccountIconSelect, (OnClickIcon, m_toggleIcon), (OnClickFrame, m_toggleFrame),
            (OnSelectAccountIcon, m_scrollView), (OnConfirmApply, m_btnOk))
};
