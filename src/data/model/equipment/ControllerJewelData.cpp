#include "data/model/equipment/ControllerJewelData.h"

#include "data/tables/items/JewelLevelTable.h"
#include "data/tables/items/JewelTable.h"

namespace GameData {
ControllerJewelData::ControllerJewelData(const ControllerJewel& jewel)
    : SealableAsset(jewel), m_jewelTable(TableData::JewelTable::Find(jewel.jewelIndex)),
      m_levelTable(TableData::JewelLevelTable::GetJewelLevelTable(GetJewelType(), jewel.level))
{}

std::string ControllerJewelData::Name() const
{
    return m_jewelTable ? m_jewelTable->Name() : "";
}

bool ControllerJewelData::IsMaxLevel() const
{
    return Level() == TableData::JewelLevelTable::GetJewelMaxLevel(GetJewelType());
}

JewelType ControllerJewelData::GetJewelType() const
{
    return m_jewelTable ? m_jewelTable->jewelType : JewelType{};
}

int32_t ControllerJewelData::GetJewelLevelIndex() const
{
    return m_levelTable ? m_levelTable->index() : 0;
}

ControllerItemStatType ControllerJewelData::GetStatType() const
{
    return m_jewelTable ? m_jewelTable->StatType() : ControllerItemStatType{};
}

std::string ControllerJewelData::GetThumbnailPath() const
{
    return m_levelTable ? m_levelTable->jewelThumbnail : "";
}

int32_t ControllerJewelData::GetJewelAddStat() const
{
    return m_levelTable ? m_levelTable->addStatValue : 0;
}

float ControllerJewelData::GetJewelAddRateStat() const
{
    return m_levelTable ? m_levelTable->AddBaseStatRate() : 0;
}

void ControllerJewelData::Init()
{
    onAction = nullptr;
    IsSelect = false;
    IsDim = false;
}
} // namespace GameData
