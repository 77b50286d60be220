#include "unused/data/FighterMasteryStatDisplayUIData.h"

#include "core/ids/account.h"
#include "core/text/Format.h"
#include "data/model/mastery/FighterMasteryStatData.h"
#include "data/model/mastery/FighterMasteryTierData.h"

std::string FighterMasteryStatDisplayUIData::GetStatName(FighterMasteryStatSlotType type) const
{
    for (const auto& tier : m_tierDataList) {
        if (tier->Grade == AccountTierGrade::None)
            continue;
        const auto stat = tier->GetStatData(type);
        return stat ? stat->StatName() : "";
    }
    return {};
}

std::string FighterMasteryStatDisplayUIData::GetStatValue(FighterMasteryStatSlotType type) const
{
    Fixed64 sum;
    for (const auto& tier : m_tierDataList)
        sum += tier->GetTotalValue(type);
    return core::FormatForPlayer("{0}", sum);
}
