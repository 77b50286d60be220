#include "economy/gacha/GachaModel.h"

#include "core/ids/goods.h"
#include "data/model/shop/GachaData.h"
#include "data/tables/shop/GachaMainTable.h"
#include "data/tables/shop/GachaNormalGoodsGroupTable.h"

GachaModel::GachaModel()
{
    for (const GachaMainProto* row : TableData::GachaMainTable::GetGachaList())
        m_gachaDatas.push_back(std::make_shared<GachaData>(row));
}

void GachaModel::SetDicCustom(const std::map<int32_t, std::vector<int32_t>>& lineUps)
{
    m_dicCustom.clear();
    for (const auto& [gachaIndex, indexes] : lineUps)
        GetGachaSelectIndexes(gachaIndex)->indexes = indexes;

    // A fighter who has left the gacha since would take a place that the player couldn't clear.
    for (const std::shared_ptr<GachaData>& gacha : m_gachaDatas) {
        const std::vector<const GachaNormalGoodsGroupProto*> lineUp = gacha->GetLineupGroupList();
        const auto hasLeft = [&lineUp](int32_t index) {
            return std::ranges::count(lineUp, index, &GachaNormalGoodsGroupProto::index) == 0;
        };
        GachaChoice& choice = *GetGachaSelectIndexes(gacha->Index());
        choice.isUnsaved = std::erase_if(choice.indexes, hasLeft) > 0;
    }
}

std::shared_ptr<GachaData> GachaModel::GetSelectGachaData() const
{
    return m_gachaDatas.empty() ? nullptr : m_gachaDatas[m_gachaOrder];
}

void GachaModel::Turn(int32_t pages)
{
    if (!m_gachaDatas.empty())
        m_gachaOrder = (m_gachaOrder + pages + GachaCount()) % GachaCount();
}

std::shared_ptr<GachaChoice> GachaModel::GetGachaSelectIndexes(int32_t gachaIndex)
{
    std::shared_ptr<GachaChoice>& choice = m_dicCustom[gachaIndex];
    if (!choice)
        choice = std::make_shared<GachaChoice>();
    return choice;
}

std::vector<int32_t> GachaModel::GetGachaPickUpList()
{
    const std::shared_ptr<GachaData> gacha = GetSelectGachaData();
    if (!gacha)
        return {};
    if (gacha->Type() == GachaType::LineUp)
        return GetGachaSelectIndexes(gacha->Index())->indexes;
    return gacha->GetPickupList();
}

std::vector<GachaRateData> GachaModel::GetGachaRateList()
{
    const std::shared_ptr<GachaData> gacha = GetSelectGachaData();
    if (!gacha)
        return {};
    return gacha->Type() == GachaType::LineUp ? GetGachaLineUpRateDatas(*gacha) : GetGachaNormalRateDatas(*gacha);
}

// The pick-ups come first. The other goods share evenly what those leave.
std::vector<GachaRateData> GachaModel::GetGachaNormalRateDatas(const GachaData& gacha)
{
    std::vector<GachaRateData> rates;
    std::vector<const GachaNormalGoodsGroupProto*> others = gacha.GetLineupGroupList();
    const std::vector<int32_t> pickups = gacha.GetPickupList();
    for (const int32_t index : pickups) {
        const GachaNormalGoodsGroupProto* goods = TableData::GachaNormalGoodsGroupTable::Find(index);
        if (!goods)
            continue;
        rates.emplace_back(*goods, gacha.PickupRate(), /*isPickup=*/true);
        std::erase(others, goods);
    }

    const float rest = 100 - gacha.PickupRate() * static_cast<float>(pickups.size());
    for (const GachaNormalGoodsGroupProto* goods : others)
        rates.emplace_back(*goods, rest / static_cast<float>(others.size()), /*isPickup=*/false);
    return rates;
}

std::vector<GachaRateData> GachaModel::GetGachaLineUpRateDatas(const GachaData& gacha)
{
    const std::shared_ptr<GachaChoice> choice = GetGachaSelectIndexes(gacha.Index());
    if (std::ssize(choice->indexes) != gacha.PickupMaxCount())
        return {};

    std::vector<GachaRateData> rates;
    for (const int32_t index : choice->indexes)
        if (const GachaNormalGoodsGroupProto* goods = TableData::GachaNormalGoodsGroupTable::Find(index))
            rates.emplace_back(*goods, 100 / static_cast<float>(gacha.PickupMaxCount()), /*isPickup=*/false);
    return rates;
}
