#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "net/web/WebCall.h"

class BattlePassData;
struct PassRewardResponse;

// The event popup's page of a battle pass: its track of rewards, its benefits, and the way to its purchases.
class UIPage_BattlePass : public UIBase {
public:
    // `refreshPage` runs when the player acts on a pass that has ended.
    void SetCallback(Then<> refreshPage) { onRefreshPage = std::move(refreshPage); }

    // The track and the buttons appear once the shop has answered. A pass that isn't known leaves the page empty.
    void SetData(int32_t passIndex);

    // Does nothing while another claim is under way.
    void OnGetReward(int32_t rewardIndex);

private:
    void ShowBenefits();
    void SetPassData();
    void SetRewardList();
    void ReceiveReward(BattlePassData& pass, int32_t rewardIndex, const PassRewardResponse& reply, Visit visit);

    void OnClickUpgradePass();
    void OnClickBuyPoint();
    void OnClickMissionBoard();
    void CompletePassUpgrade();
    void CompletePassPoint();
    void RefreshPage();

    Then<> onRefreshPage;
    std::shared_ptr<BattlePassData> m_passData;
    WebCall m_claim;

    // Holds what waits for the shop's answer: the track, the weekly points and the buttons.
    Child<SceneObject> m_objPassData;

    Child<ScrollGrid> m_scrollView;
    Child<RawImage> m_rawBg;
    Child<Text> m_txtPassName;
    Child<Text> m_txtPassSubName;
    Child<Text> m_txtWeeklyPoint;
    Child<SceneObject> m_objUpgradeCover;
    Child<SceneObject> m_objBuyPoint;
    Child<SceneObject> m_objBuyPointCover;
    Child<SceneObject> m_objBenefitGroup;
    std::vector<Child<Text>> m_txtBenefitDesc = Parts<Text>(5);
    FIELDS_OF(UIPage_BattlePass, UIBase, m_objPassData, m_scrollView, m_rawBg, m_txtPassName, m_txtPassSubName,
              m_txtWeeklyPoint, m_objUpgradeCover, m_objBuyPoint, m_objBuyPointCover, m_objBenefitGroup,
              m_txtBenefitDesc)
    METHODS(UIPage_BattlePass, OnClickUpgradePass, OnClickBuyPoint, OnClickMissionBoard)
};
