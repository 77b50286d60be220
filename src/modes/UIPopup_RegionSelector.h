#pragma once
#include "app/PopupBase.h"
#include "net/realtime/RegionServerInfo.h"

class UIUnit_HelpButton;

// The regions with their latency, from which the player picks the one to play in.
class UIPopup_RegionSelector : public PopupBase {
public:
    struct Task {
        RegionSelector::RegionList regions;
        int32_t helpIndex = 0;
        Then<> confirmed;
    };

    static void Open(Task task) { OpenPopup(&UIPopup_RegionSelector::SetData, std::move(task)); }

    void UpdateContents(RegionSelector::RegionList regions);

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
