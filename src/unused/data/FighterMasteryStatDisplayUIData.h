#pragma once
#include "core/ids.h"

#include <memory>
#include <string>
#include <vector>

class FighterMasteryTierData;

// Sums up the stats of a chosen set of mastery tiers for display.
class FighterMasteryStatDisplayUIData {
public:
    void AddData(std::shared_ptr<FighterMasteryTierData> tier) { m_tierDataList.push_back(std::move(tier)); }

    // The name comes from the first tier that has a grade. It is empty when that tier lacks the stat.
    std::string GetStatName(FighterMasteryStatSlotType type) const;
    std::string GetStatValue(FighterMasteryStatSlotType type) const;

private:
    std::vector<std::shared_ptr<FighterMasteryTierData>> m_tierDataList;
};
