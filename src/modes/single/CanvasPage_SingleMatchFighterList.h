#pragma once
#include "app/ui/UIBase.h"
#include "app/widgets/FighterData.h"
#include "data/model/match/MatchUserData.h"
#include "engine/scene/Child.h"
#include "modes/single/CanvasUnit_SingleMatchFighterScrollView.h"

// The player's fighters before a match: one row, or expanded a whole grid.
class CanvasPage_SingleMatchFighterList : public UIBase {
public:
    // Lists the account's fighters anew, in the compact form.
    void Initialize() override;

    void ChangeBg(bool isMore);

    // Marks exactly these fighters. Slots may be null.
    void UpdateSelectData(const CharacterData::CardList& characters);

    // Dims the fighters whose own fatigue, with what is left of the account's, doesn't cover the mode's cost.
    void UpdateData(int32_t currentAccountFatigue, int32_t checkFatigueValue);

    const std::vector<FighterData>& Entries() const { return m_fighterDatas; }

private:
    // The heights of the background.
    static constexpr int32_t MORE_SIZE = 810;
    static constexpr int32_t NORMAL_SIZE = 240;

    void InitFighterData();
    void AddEmptyFighterData();
    void UpdateScrollView();

    std::vector<FighterData> m_fighterDatas;
    bool m_isMore = false;

    Child<CanvasUnit_SingleMatchFighterScrollView> m_fighterScrollViewHorizontal;
    Child<CanvasUnit_SingleMatchFighterScrollView> m_fighterScrollViewVertical;
    Child<Image> m_imgListBg;
    Child<Image> m_imgArrow;
    FIELDS_OF(CanvasPage_SingleMatchFighterList, UIBase, m_fighterScrollViewHorizontal, m_fighterScrollViewVertical,
              m_imgListBg, m_imgArrow)
};
