#pragma once
#include "app/ui/PopupBase.h"
#include "app/ui/Then.h"
#include "lobby/mastery/UIUnit_FighterMasteryStatSlot.h"

#include <memory>
#include <vector>

// Shows a mastery stat before and after an enchantment. Only a higher level counts as a success.
class UIPopup_FighterMasteryEnchant : public PopupBase {
public:
    struct Outcome {
        std::shared_ptr<const FighterMasteryStatData> before;
        std::shared_ptr<const FighterMasteryStatData> after;
        Then<> closed;
    };

    static void Open(Outcome outcome) { OpenPopup(&UIPopup_FighterMasteryEnchant::SetData, std::move(outcome)); }

    void OnClickClose() override;

private:
    void SetData(Outcome outcome);
    void ShowVerdict(bool isSuccess);

    Then<> m_callback;

    Color m_winColor;
    Color m_loseColor;
    std::vector<Child<SceneObject>> m_objSuccessGroup;
    std::vector<Child<SceneObject>> m_objFailGroup;
    Child<UIUnit_FighterMasteryStatSlot> m_unitStatSlot;
    Child<Text> m_txPrevLevel;
    Child<Text> m_txResultLevel;
    Child<Image> m_imgLevelArraw;
    Child<Text> m_txStatName;
    Child<Text> m_txPrevStat;
    Child<Text> m_txResultStat;
    Child<Image> m_imgStatArraw;
    FIELDS_OF(UIPopup_FighterMasteryEnchant, PopupBase, m_winColor, m_loseColor, m_objSuccessGroup, m_objFailGroup,
              m_unitStatSlot, m_txPrevLevel, m_txResultLevel, m_imgLevelArraw, m_txStatName, m_txPrevStat,
              m_txResultStat, m_imgStatArraw)
};
