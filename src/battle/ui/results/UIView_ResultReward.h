#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "battle/ui/results/UIUnit_ResultRankInfo.h"
#include "battle/ui/results/UIUnit_ResultSound.h"
#include "engine/ui/ScrollGrid.h"

class UIUnit_AccountIcon;
class UIUnit_SmallRewardList;

namespace GameData {
class Goods;
}

using UIUnit_ResultRewardScrollView = ScrollGrid;

// Shows what a match has brought: rewards and experience, and now and then a hint on how to earn more.
class UIView_ResultReward : public UIBase {
public:
    // The action runs for the next button and for the back key.
    void SetCallback(Then<> action) { onNextResult = std::move(action); }

    void SetRank(int32_t rank) { m_unitRankInfo->SetRank(rank); }

    void SetExp(int64_t current, int64_t max, int64_t added) { m_unitRankInfo->SetExp(current, max, added); }

    void StartExpIncrement(int64_t from, int64_t to, Then<> onEnd);

    // The money that was gained in the battle is shown before the given rewards.
    void SetData(const std::vector<GameData::Goods>& rewards, bool isWin);
    void OpenTierUpgrade(bool upgraded, int32_t tierIndex);

    void OnClickNext() { onNextResult(); }

    void OnClickShowToolTip() { ShowToolTip(!m_isShowToolTip); }

    bool EscapeEvent() override;

    Child<SceneObject> m_objTitleResultWin;
    Child<SceneObject> m_objTitleResultLose;
    Ref<UIUnit_AccountIcon> m_unitAccountIcon;
    Child<UIUnit_ResultRankInfo> m_unitRankInfo;
    Child<UIUnit_ResultSound> m_unitResultSound;
    Child<SceneObject> m_objRewardGroup;

    // The grid takes the rewards when there is no row, or when they don't fit into it.
    Ref<UIUnit_SmallRewardList> m_unitSmallRewardList;
    Child<UIUnit_ResultRewardScrollView> m_scrollViewReward;
    Child<SceneObject> m_objToolTipGroup;
    Child<SceneObject> m_objToolTipButton;
    Child<SceneObject> m_objToolTip;
    Child<Text> m_txtToolTipInfo;
    FIELDS_OF(UIView_ResultReward, UIBase, m_objTitleResultWin, m_objTitleResultLose, m_unitAccountIcon, m_unitRankInfo,
              m_unitResultSound, m_unitSmallRewardList, m_objRewardGroup, (1, m_scrollViewReward), m_objToolTipGroup,
              (1, m_objToolTipButton), (1, m_objToolTip), (2, m_txtToolTipInfo))
    METHODS(UIView_ResultReward, OnClickNext, OnClickShowToolTip)

private:
    void ShowRewards(std::vector<GameData::Goods> rewards);
    void SetToolTipInfo(bool isWin);
    void ShowToolTip(bool isShown);

    Then<> onNextResult;
    bool m_isShowToolTip = false;
};
