#pragma once
#include "app/ui/PopupBase.h"
#include "economy/currency/ActionPointManager.h"
#include "engine/ui/GridCell.h"

class CanvasUnit_CommonReward;

// One way to refill action points, with the button that uses it.
class UIUnit_ApRecover : public GridCell {
public:
    void UpdateContent(const ApRecoverData& option);

private:
    void OnClickUse();

    std::optional<ApRecoverData> m_data;

    Child<Text> m_txtName;
    Child<Text> m_txtDesc;
    Child<Text> m_txtAmount;
    Child<CanvasUnit_CommonReward> m_unitReward;
    Child<Button> m_btnUse;
    FIELDS_OF(UIUnit_ApRecover, GridCell, m_txtName, m_txtDesc, m_txtAmount, m_unitReward, m_btnUse)
    METHODS(UIUnit_ApRecover, (OnClickUse, m_btnUse))
};

// Lists the ways to refill action points.
class UIPopup_ApRecover : public PopupBase {
public:
    void UpdateContents(std::vector<ApRecoverData> options);

private:
    Child<ScrollGrid> m_scrollView;
    FIELDS_OF(UIPopup_ApRecover, PopupBase, m_scrollView)
};

// Shows the action points before and after a refill, and closes by itself.
class UIPopup_ApRecoverResult : public PopupBase {
public:
    static void Open(int32_t before, int32_t after, float duration);

    void SetAP(int32_t before, int32_t after);

    // The seconds of real time from now until the popup closes.
    void SetDuration(float duration);

    void EnablePopup(bool enable) { SetActive(enable); }

    void OnFrame() override;

private:
    void SetData(int32_t before, int32_t after, float duration);

    float m_duration = 2;
    float m_deltatime = 0;

    Child<Text> m_txtBefore;
    Child<Text> m_txtAfter;
    FIELDS_OF(UIPopup_ApRecoverResult, PopupBase, m_txtBefore, m_txtAfter)
};
