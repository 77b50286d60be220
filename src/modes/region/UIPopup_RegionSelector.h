#pragma once
#include "app/ui/PopupBase.h"
#include "net/realtime/RegionServerInfo.h"

class UIUnit_HelpButton;

// Lists the server regions with their latency, and lets the player pick the one to play in. RegionSelectorManager holds
// the selection.
class UIPopup_RegionSelector : public PopupBase {
public:
    struct Task {
        RegionSelector::RegionList regions;

        // The help page behind the question mark.
        int32_t helpIndex = 0;

        // Called after the player has confirmed and the popup has closed. Not called when the player cancels.
        Then<> confirmed;
    };

    static void Open(Task task) { OpenPopup(&UIPopup_RegionSelector::SetData, std::move(task)); }

    // Shows the list anew. Call it when a latency or the selection has changed.
    void UpdateContents(RegionSelector::RegionList regions);

    // Cancels: drops the selection and keeps the present region.
    void OnClickClose() override;

private:
    void SetData(Task task);
    void OnSelectRegion(int32_t entry);
    void OnClickConfirm();

    RegionSelector::RegionList m_regions;
    Then<> m_onClickConfirm;

    Child<ScrollGrid> m_scrollView;
    Child<UIUnit_HelpButton> m_helpBtn;
    FIELDS_OF(UIPopup_RegionSelector, PopupBase, m_scrollView, m_helpBtn)
    METHODS(UIPopup_RegionSelector, (OnSelectRegion, m_scrollView), OnClickConfirm)
};
