#pragma once
#include "app/ui/Then.h"
#include "data/model/mastery/FighterMasteryEnchantData.h"
#include "lobby/mastery/UIUnit_FighterMasteryStatSlot.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

#include <vector>

class FighterMasteryData;

// One way to pay for a stat's next level. It serves both as an option and as the button that pays.
class UIUnit_FighterMasteryEnchantButton : public UIBase {
public:
    struct Offer {
        std::shared_ptr<GameData::Goods> goodsData;
        float ownCount = 0;

        // The stat can't be raised, whatever the player owns.
        bool isLocked = false;
        int32_t seq = 0; // 1 to 3
    };

    void SetData(Offer offer);
    void SetDisable(bool isDisable);

    void SetSelect(int32_t seq) { m_objOutline->SetActive(seq == m_offer.seq); }

    void OnClickSelect() { m_selectCallback(m_offer); }

    // Sends UIClick_FighterMasteryEnchant to the scene, and takes no further tap until the next SetData.
    void OnClickEnchant();

    Then<const Offer&> m_selectCallback;

private:
    Offer m_offer;
    bool m_isDisable = true;

    Child<SceneObject> m_objOutline;
    Child<SceneObject> m_objDisable;
    Child<CanvasUnit_CommonReward> m_unitRewardNeed;
    Child<Text> m_txNeedCount;
    FIELDS_OF(UIUnit_FighterMasteryEnchantButton, UIBase, m_objOutline, m_objDisable, m_unitRewardNeed, m_txNeedCount)
    METHODS(UIUnit_FighterMasteryEnchantButton, OnClickSelect, OnClickEnchant)
};

// What the next level of the selected stat gives and costs, and which stats cap it.
class UIUnit_FighterMasteryEnchantInfo : public UIBase {
public:
    void SetData(const FighterMasteryData& mastery, const FighterMasteryStatData& stat);

private:
    using Offer = UIUnit_FighterMasteryEnchantButton::Offer;

    void SetLinkSlots(const FighterMasteryStatData& stat);
    void SetEnchantButtons(const FighterMasteryData& mastery, const FighterMasteryStatData& stat);
    void SelectEnchantMaterial(const Offer& offer);
    static float GetOwnCount(const FighterMasteryData& mastery, const FighterMasteryEnchantData& cost);

    // The chosen option, which stays when another stat is selected.
    int32_t m_seq = 1;

    Child<UIUnit_FighterMasteryStatSlot> m_unitStatSlot;
    std::vector<Child<UIUnit_FighterMasteryStatSlot>> m_unitLinkSlot;
    Child<Text> m_txTitle;
    Child<Text> m_txLevel;
    Child<Text> m_txNextLevel;
    Child<Text> m_txStatName;
    Child<Text> m_txStat;
    Child<Text> m_txNextStat;
    Child<Text> m_txSuccessRate;
    Child<SceneObject> m_objSlotRoot;
    Child<Text> m_txEnchantNoti;
    std::vector<Child<UIUnit_FighterMasteryEnchantButton>> m_unitEnchantButtons;
    Child<UIUnit_FighterMasteryEnchantButton> m_unitEnchantButton;
    FIELDS_OF(UIUnit_FighterMasteryEnchantInfo, UIBase, m_unitStatSlot, m_unitLinkSlot, m_txTitle, m_txLevel,
              m_txNextLevel, m_txStatName, m_txStat, m_txNextStat, m_txSuccessRate, m_objSlotRoot, m_txEnchantNoti,
              m_unitEnchantButtons, m_unitEnchantButton)
};
