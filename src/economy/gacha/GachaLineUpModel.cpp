#include "economy/gacha/GachaLineUpModel.h"

#include "data/model/shop/GachaData.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/items/ItemTable.h"
#include "data/tables/shop/GachaNormalGoodsGroupProto.h"

#include <algorithm>

GachaLineUpData::GachaLineUpData(const GachaNormalGoodsGroupProto& goods) : Index(goods.index()), IsEmpty(false)
{
    const ItemProto* item = TableData::ItemTable::Find(goods.contentsIndex);
    const CharacterProto* fighter = item ? TableData::CharacterTable::Find(item->characterIndex) : nullptr;
    if (!fighter)
        return;
    Name = fighter->shortName();
    Thumbnail = fighter->ThumbnailSmall();
}

GachaLineUpModel::GachaLineUpModel(std::shared_ptr<GachaData> gacha, std::shared_ptr<GachaChoice> choice)
    : m_gachaData(std::move(gacha)), m_choice(std::move(choice))
{
    for (const GachaNormalGoodsGroupProto* goods : m_gachaData->GetLineupGroupList()) {
        if (std::ranges::count(m_choice->indexes, goods->index()) > 0)
            m_selectLineUpList.push_back(m_lineUpList.size());
        m_lineUpList.emplace_back(*goods);
    }
    CheckMaxSelect();
}

bool GachaLineUpModel::SelectLineUp(int32_t index)
{
    const auto row = std::ranges::find(m_lineUpList, index, &GachaLineUpData::Index);
    if (row == m_lineUpList.end() || (!row->IsSelect && IsMaxSelect()))
        return false;

    const auto place = static_cast<size_t>(row - m_lineUpList.begin());
    if (row->IsSelect) {
        std::erase(m_choice->indexes, index);
        std::erase(m_selectLineUpList, place);
    } else {
        m_choice->indexes.push_back(index);
        m_selectLineUpList.push_back(place);
    }
    m_choice->isUnsaved = true;
    CheckMaxSelect();
    return true;
}

bool GachaLineUpModel::IsMaxSelect() const
{
    return std::ssize(m_choice->indexes) == m_gachaData->PickupMaxCount();
}

std::vector<GachaLineUpData> GachaLineUpModel::GetSelectLineUpList() const
{
    std::vector<GachaLineUpData> chosen;
    for (const size_t place : m_selectLineUpList)
        chosen.push_back(m_lineUpList[place]);
    return chosen;
}

// The chosen rows are dimmed while the line-up has room, and the others once it is full.
void GachaLineUpModel::CheckMaxSelect()
{
    for (GachaLineUpData& row : m_lineUpList) {
        row.IsSelect = std::ranges::count(m_choice->indexes, row.Index) > 0;
        row.IsDim = row.IsSelect != IsMaxSelect();
    }
}
