#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "lobby/pass/BattlePassPurchasePopup.h"

// Offers the upgrade of a battle pass, and lists the rewards that it unlocks.
class UIPopup_BattlePassUpgrade : public BattlePassPurchasePopup {
public:
    void SetRewardList(int32_t rewardGroup);
    void SetUpgradeBg(std::string_view path);

    // Asks once more when the pass is about to end.
    void OnClickUpgrade();

private:
    Child<ScrollGrid> m_scrollView;
    Child<RawImage> m_rawBg;
    FIELDS_OF(UIPopup_BattlePassUpgrade, BattlePassPurchasePopup, m_scrollView, m_rawBg)
    METHODS(UIPopup_BattlePassUpgrade, OnClickUpgrade)
};
