#pragma once
#include "engine/ui/RectTransform.h"
#include "lobby/pass/BattlePassPurchasePopup.h"

// Offers points for a battle pass, and shows where they would take the player.
class UIPopup_BattlePassPoint : public BattlePassPurchasePopup {
public:
    // A place on the pass's track: `exp` of the `maxExp` points that lead from `level` to the next.
    struct Progress {
        int32_t level = 0;
        int64_t exp = 0;
        int32_t maxExp = 0;

        bool operator==(const Progress&) const = default;
    };

    static Progress Project(Progress now, int32_t points);

    void SetData(int32_t pointValue, int32_t level, int32_t exp, int32_t maxExp);

    // Points that are sold out can't be confirmed.
    void SetBuyComplete(bool isSoldOut);

    // An empty text stands for no limit.
    void SetRemainBuyCount(std::string buyCount);

    void OnClickBuyPoint();

private:
    bool m_isBuyComplete = false;

    Child<Text> m_txtDesc;
    Child<RectTransform> m_rectPriceGroup;
    Child<SceneObject> m_objBuyCountGroup;
    Child<Text> m_txtRemainBuyCount;
    Child<SceneObject> m_objLevelUp;
    Child<Text> m_txtLevel;
    Child<Text> m_txtLevelAfter;
    Child<Text> m_txtExp;
    Child<Text> m_txtExpAfter;
    Child<SceneObject> m_objBtnCover;
    FIELDS_OF(UIPopup_BattlePassPoint, BattlePassPurchasePopup, m_txtDesc, m_rectPriceGroup, m_objBuyCountGroup,
              m_txtRemainBuyCount, m_objLevelUp, m_txtLevel, m_txtLevelAfter, m_txtExp, m_txtExpAfter, m_objBtnCover)
    METHODS(UIPopup_BattlePassPoint, OnClickBuyPoint)
};
