#include "data/model/mastery/JewelIngameData.h"

#include "core/ids/goods.h"
#include "data/model/equipment/AccountJewelStatData.h"

#include <algorithm>

JewelStatData::JewelStatData(FighterMasteryStatSlotType statType, AccountJewelStatType jewelStatType, int32_t level)
    : StatType(statType), JewelData(std::make_shared<GameData::AccountJewelStatData>(jewelStatType, level))
{}

Fixed64 JewelStatData::Value() const
{
    return JewelData ? JewelData->StatRate : Fixed64::Zero;
}

AccountJewelStatType JewelStatData::JewelStatType() const
{
    return JewelData ? JewelData->Type : AccountJewelStatType::Main;
}

const JewelStatData* JewelIngameData::Get(AccountJewelStatType jewelStatType) const
{
    const auto jewel = std::ranges::find(m_dataList, jewelStatType, &JewelStatData::JewelStatType);
    return jewel != m_dataList.end() ? &*jewel : nullptr;
}
