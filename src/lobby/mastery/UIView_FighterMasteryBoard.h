#pragma once
#include "app/ui/TopMenuSubject.h"
#include "lobby/mastery/UIUnit_FighterMastery.h"
#include "lobby/mastery/UIUnit_FighterMasteryEnchantInfo.h"

#include <vector>

class FighterMasteryTierData;

// The seven stats of one tier.
class UIUnit_FighterMasteryBoard : public UIBase {
public:
    // Slots for which the tier has no stat are hidden.
    void SetData(const FighterMasteryTierData* tier);
    void SetSelect(FighterMasteryStatSlotType type);

private:
    std::vector<Child<UIUnit_FighterMasteryStatSlot>> m_unitStatSlots = Parts<UIUnit_FighterMasteryStatSlot>(7);
    FIELDS_OF(UIUnit_FighterMasteryBoard, UIBase, m_unitStatSlots)
};

// Where a fighter's stats are raised: the tiers, the board of one of them, and the next level of one stat.
class UIView_FighterMasteryBoard : public UIBase, public TopMenuSubject {
public:
    int32_t TopMenuFighterIndex() const override { return MasteryCharacterIndex; }

    void SetData(const FighterMasteryData& mastery, AccountTierGrade grade);

    // Without a stat no slot is marked, and the side panel keeps what it shows.
    void SetSelectSlot(const FighterMasteryData& mastery, const FighterMasteryStatData* stat);
    void ShowGradeEffect(AccountTierGrade grade);

    int32_t MasteryCharacterIndex = 0;

private:
    Child<UIUnit_FighterMasteryBoard> m_unitBoard;
    Child<UIUnit_FighterMasteryEnchantInfo> m_unitEnchantInfo;
    Child<UIUnit_FighterMasteryTierGroup> m_unitSelectTierGroup;
    Child<Text> m_txCurrentGrade;
    Child<Text> m_txGradeNoti;
    std::vector<Child<SceneObject>> m_objGradeEffects = Parts<SceneObject>(5);
    FIELDS_OF(UIView_FighterMasteryBoard, UIBase, m_unitBoard, m_unitEnchantInfo, m_unitSelectTierGroup,
              m_txCurrentGrade, m_txGradeNoti, m_objGradeEffects)
};
