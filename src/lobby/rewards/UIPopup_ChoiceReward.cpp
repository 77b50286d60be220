#include "lobby/rewards/UIPopup_ChoiceReward.h"

#include "core/ids/goods.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/shop/GachaNormalGoodsGroupTable.h"
#include "economy/inventory/GoodsManager.h"
#include "economy/inventory/ItemInventory.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_ChoiceReward);
REGISTER(UIPopup_ChoiceReward, "P_ChoiceReward_canvas");

void UIUnit_ChoiceReward::UpdateContent(const ChoiceRewardGoods& entry)
{
    m_choiceGoods = entry;
    const int64_t count = entry.Goods.Count;
    m_unitReward->SetData(&entry.Goods);
    m_unitReward->DescribeOnClick();
    m_unitReward->ShowCount(entry.ShowGoodsCount && count > 1);
    m_unitReward->ShowBG(false);
    m_txtName->text = entry.Goods.Name;
    m_objCountArea->SetActive(entry.ShowCount);
    m_txtCount->text =
        entry.CountText.empty() && count > 1 ? StringDefine::LongToDispalyString(count) : entry.CountText;
    m_objChoiceArea->SetActive(entry.ShowChoiceBtn);
    m_objChoiceDim->SetActive(!entry.CanChoice);
}

void UIUnit_ChoiceReward::OnClickSelect()
{
    if (!m_choiceGoods)
        return;
    const ChoiceRewardGoods entry = *m_choiceGoods;
    if (!entry.CanChoice || !entry.TicketItem || entry.GachaNormalGoodsGroupIndex <= 0)
        return;
    object->FindAbove<UIPopup_ChoiceReward>()->Close();
    MyInfo::ItemInventory()->SelectTicket(*entry.TicketItem, entry.GachaNormalGoodsGroupIndex);
}

static std::string OwnedCountText(const GameData::Goods& goods)
{
    // Nobody counts these, so the line tells how many the ticket gives.
    switch (goods.GoodsType()) {
    case GoodsType::Currency:
    case GoodsType::Character:
    case GoodsType::ControllerItem:
    case GoodsType::ControllerBox:
    case GoodsType::MysteryBox:
    case GoodsType::Jewel: return {};
    default: break;
    }
    if (goods.IsFirstAcquire())
        return FormatTag("System.Corvane.inventoryItemUse_Type22_Condition1.Name");
    return FormatTag("System.Corvane.inventoryItemUse_Type22_Condition2.Name",
                     GoodsManager::Instance()->GetOwnGoodsCount(goods.GoodsType(), goods.Index));
}

void UIPopup_ChoiceReward::SetChoiceRewardList(GameData::Item ticket, bool canSelect)
{
    std::vector<ChoiceRewardGoods> entries;
    for (const auto* row : TableData::GachaNormalGoodsGroupTable::GetLineUpList(ticket.OnUseGetValue())) {
        const GameData::Goods goods(row->rewardType, row->contentsIndex, row->goodsCount);
        entries.push_back({.Goods = goods,
                           .TicketItem = ticket,
                           .GachaNormalGoodsGroupIndex = row->index(),
                           .ShowCount = true,
                           .CountText = OwnedCountText(goods),
                           .ShowChoiceBtn = true,
                           .CanChoice = canSelect});
    }
    Show(std::move(entries), m_choiceItemSize);
}

void UIPopup_ChoiceReward::SetRewardList(std::vector<GameData::Goods> rewards)
{
    std::vector<ChoiceRewardGoods> entries;
    for (GameData::Goods& goods : rewards)
        entries.push_back({.Goods = std::move(goods), .ShowGoodsCount = true});
    Show(std::move(entries), m_rewardItemSize);
}

void UIPopup_ChoiceReward::Show(std::vector<ChoiceRewardGoods> entries, Vec2 cellSize)
{
    m_scrollView->cellSize = cellSize;
    m_scrollView->Relayout();
    m_scrollView->SetContents<UIUnit_ChoiceReward>(std::move(entries));
    m_scrollView->JumpTo(0);
}
