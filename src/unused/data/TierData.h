#pragma once
#include <cstdint>
#include <string>
#include <utility>

namespace GameData {
// A player's ranked tier, with the texts that show it.
struct TierData {
    void SetTierData(std::string tierIcon, std::string tierNum, std::string tierName, int32_t tier, int32_t rating,
                     int32_t rank)
    {
        SetUIData(std::move(tierIcon), std::move(tierNum), std::move(tierName));
        SetValueData(tier, rating, rank);
    }

    void SetValueData(int32_t tier, int32_t rating, int32_t rank)
    {
        Tier = tier;
        Rating = rating;
        Rank = rank;
    }

    void SetUIData(std::string tierIcon, std::string tierNum, std::string tierName)
    {
        TierIcon = std::move(tierIcon);
        TierNum = std::move(tierNum);
        TierName = std::move(tierName);
    }

    std::string TierIcon;
    std::string TierNum;
    std::string TierName;
    int32_t Tier = 0;
    int32_t Rating = 0;
    int32_t Rank = 0;
};
} // namespace GameData
