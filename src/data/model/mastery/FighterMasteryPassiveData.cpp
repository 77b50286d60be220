#include "data/model/mastery/FighterMasteryPassiveData.h"

#include "core/ids/fighters.h"
#include "core/math/Percent.h"
#include "core/text/StringFormatter.h"
#include "data/tables/fighters/MasteryPassiveGroupProto.h"

FighterMasteryPassiveData::FighterMasteryPassiveData(const MasteryPassiveGroupProto* tableData) : TableData(tableData)
{
    if (!tableData)
        return;
    ApplyValue = Fixed64(tableData->passiveValue) * 0.0001f;
    m_displayValue = ToPercent(tableData->passiveValue);
}

void FighterMasteryPassiveData::UpdateData(int32_t enchantMaxLevel, int32_t equipedPassive)
{
    IsLock = TableData && enchantMaxLevel < UnlockLevel();
    IsEquiped = TableData && equipedPassive == Index();
}

int32_t FighterMasteryPassiveData::Index() const
{
    return TableData ? TableData->index() : 0;
}

int32_t FighterMasteryPassiveData::UnlockLevel() const
{
    return TableData ? TableData->unlockLevel : 0;
}

std::string FighterMasteryPassiveData::Thumbnail() const
{
    return TableData ? TableData->thumbnail : "";
}

std::string FighterMasteryPassiveData::Name() const
{
    return TableData ? FormatTag(TableData->nameTag) : "";
}

std::string FighterMasteryPassiveData::Desc() const
{
    return TableData ? FormatTag(TableData->statNameString, m_displayValue) : "";
}

FighterMasteryPassiveType FighterMasteryPassiveData::Type() const
{
    return TableData ? TableData->passiveType : FighterMasteryPassiveType::None;
}

FighterMasteryStatApplyType FighterMasteryPassiveData::ApplyType() const
{
    return TableData ? static_cast<FighterMasteryStatApplyType>(TableData->calculationType)
                     : FighterMasteryStatApplyType::None;
}
