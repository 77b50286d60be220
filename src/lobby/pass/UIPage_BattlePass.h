#pragma once
#include "lobby/events/RewardTrackPage.h"

class BattlePassData;

// The event popup's page of a battle pass: its track of rewards, its benefits, and the way to its purchases.
class UIPage_BattlePass : public RewardTrackPage {
public:
    UIPage_BattlePass();

    // The track and the buttons appear once the shop has answered. A pass that isn't known leaves the page empty.
    void SetData(int32_t passIndex);

private:
    bool CanClaim() const override { return m_passData != nullptr; }

    bool HasEnded() const override;
    WebCall SendClaim(int32_t rewardIndex) override;
    void SetRewardList() override;
    void UpdateNewMark() override;

    void ShowBenefits();
    void SetPassData();

    void OnClickUpgradePass();
    void OnClickBuyPoint();
    void OnClickMissionBoard();
    void CompletePassUpgrade();
    void CompletePassPoint();

    std::shared_ptr<BattlePassData> m_passData;

    // Holds what waits for the shop's answer: the track, the weekly points and the buttons.
    Child<SceneObject> m_objPassData;

    Child<Text> m_txtPassName;
    Child<Text> m_txtPassSubName;
    Child<Text> m_txtWeeklyPoint;
    Child<SceneObject> m_objUpgradeCover;
    Child<SceneObject> m_objBuyPoint;
    Child<SceneObject> m_objBuyPointCover;
    Child<SceneObject> m_objBenefitGroup;
    std::vector<Child<Text>> m_txtBenefitDesc = Parts<Text>(5);
    FIELDS_OF(UIPage_BattlePass, RewardTrackPage, m_objPassData, m_txtPassName, m_txtPassSubName, m_txtWeeklyPoint,
              m_objUpgradeCover, m_objBuyPoint, m_objBuyPointCover, m_objBenefitGroup, m_txtBenefitDesc)
    METHODS(UIPage_BattlePass, OnClickUpgradePass, OnClickBuyPoint, OnClickMissionBoard)
};
