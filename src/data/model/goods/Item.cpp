#include "data/model/goods/Item.h"

#include "app/popups/RewardPopupController.h"
#include "core/ids/goods.h"
#include "data/model/account/MyInfo.h"
#include "data/model/goods/Goods.h"
#include "data/tables/items/RewardGroupTable.h"
#include "data/tables/shop/GachaNormalGoodsGroupTable.h"
#include "economy/gacha/GachaRateData.h"
#include "economy/gacha/UIPopup_GachaRate.h"
#include "economy/inventory/ItemInventory.h"

// Every entry of a ticket's line-up is equally likely.
static void ShowSummonTicketRates(int32_t lineUpGroup)
{
    const auto lineUp = TableData::GachaNormalGoodsGroupTable::GetLineUpList(lineUpGroup);
    if (lineUp.empty())
        return;
    std::vector<GachaRateData> rates;
    for (const GachaNormalGoodsGroupProto* row : lineUp)
        rates.emplace_back(*row, 100.0f / static_cast<float>(lineUp.size()), false);
    UIPopup_GachaRate::Open(std::move(rates));
}

static void ShowRewardBoxContents(int32_t rewardGroup)
{
    const std::vector<GameData::Goods> goods = TableData::RewardGroupTable::GetGoodsListByRewardGroup(rewardGroup);
    if (!goods.empty())
        RewardPopupController::Instance()->OpenRewardListPopup(goods);
}

namespace GameData {
std::string Item::ThumbnailPath() const
{
    return m_itemTable->szThumbNailPath();
}

std::string Item::ItemName() const
{
    return m_itemTable->name();
}

std::string Item::ItemDesc() const
{
    return m_itemTable->description();
}

bool Item::CanDetailView() const
{
    const ::ItemType type = ItemType();
    return type == ::ItemType::SummonTicket || type == ::ItemType::SelectTicket || type == ::ItemType::RewardBox;
}

void Item::ShowDetailView() const
{
    if (ItemType() == ::ItemType::SummonTicket)
        ShowSummonTicketRates(OnUseGetValue());
    else if (ItemType() == ::ItemType::SelectTicket)
        RewardPopupController::Instance()->OpenChoiceRewardPopup(*this, /*canSelect=*/false);
    else if (ItemType() == ::ItemType::RewardBox)
        ShowRewardBoxContents(OnUseGetValue());
}

// --- Nothing calls these yet ---

void Item::UseItem() const
{
    MyInfo::ItemInventory()->UseItem(*this);
}
} // namespace GameData
