#pragma once
#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "engine/ui/GridCell.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

// One entry of the choice popup.
struct ChoiceRewardGoods {
    GameData::Goods Goods;
    std::optional<GameData::Item> TicketItem;

    // The row of the ticket's line-up, or 0.
    int32_t GachaNormalGoodsGroupIndex = 0;

    // Shows the count on the picture.
    bool ShowGoodsCount = false;

    // Shows the line below the name, which holds CountText or else the count.
    bool ShowCount = false;
    std::string CountText;
    bool ShowChoiceBtn = false;
    bool CanChoice = false;
};

// A cell of the choice popup.
class UIUnit_ChoiceReward : public GridCell {
public:
    void UpdateContent(const ChoiceRewardGoods& entry);

private:
    void OnClickSelect();

    std::optional<ChoiceRewardGoods> m_choiceGoods;

    Child<CanvasUnit_CommonReward> m_unitReward;
    Child<Text> m_txtName;
    Child<SceneObject> m_objCountArea;
    Child<Text> m_txtCount;
    Child<SceneObject> m_objChoiceArea;
    Child<SceneObject> m_objChoiceDim;
    Child<Button> m_btnSelect;
    FIELDS_OF(UIUnit_ChoiceReward, GridCell, m_unitReward, m_txtName, m_objCountArea, m_txtCount, m_objChoiceArea,
              m_objChoiceDim, m_btnSelect)
    METHODS(UIUnit_ChoiceReward, (OnClickSelect, m_btnSelect))
};

// Shows what a select ticket offers, or what a reward box may yield.
class UIPopup_ChoiceReward : public PopupBase, public IFocusPopup {
public:
    void SetChoiceRewardList(GameData::Item ticket, bool canSelect);
    void SetRewardList(std::vector<GameData::Goods> rewards);

private:
    void Show(std::vector<ChoiceRewardGoods> entries, Vec2 cellSize);

    Vec2 m_choiceItemSize; // of a cell while the player chooses, in canvas units
    Vec2 m_rewardItemSize; // of a cell in a plain list of rewards
    Child<ScrollGrid> m_scrollView;
    FIELDS_OF(UIPopup_ChoiceReward, PopupBase, m_choiceItemSize, m_rewardItemSize, m_scrollView)
};
