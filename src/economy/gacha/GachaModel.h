#pragma once
#include "economy/gacha/GachaChoice.h"
#include "economy/gacha/GachaRateData.h"

#include <map>
#include <memory>

class GachaData;

// The gachas on offer, the one on show, and the player's line-ups. The chances that it lists are for display only: the
// server draws.
class GachaModel {
public:
    GachaModel();

    int32_t GachaCount() const { return static_cast<int32_t>(m_gachaDatas.size()); }

    int32_t GachaOrder() const { return m_gachaOrder; }

    // Replaces all line-ups, and leaves out the fighters who are no longer in them. The key is a gacha's index.
    void SetDicCustom(const std::map<int32_t, std::vector<int32_t>>& lineUps);

    // Returns null when no gacha is on offer.
    std::shared_ptr<GachaData> GetSelectGachaData() const;

    // Paging wraps around at both ends.
    void UpdateGachaNext() { Turn(1); }

    void UpdateGachaPrev() { Turn(-1); }

    // Makes an empty choice for a gacha that has none yet.
    std::shared_ptr<GachaChoice> GetGachaSelectIndexes(int32_t gachaIndex);

    // These are about the gacha on show. An incomplete line-up has no rates.
    std::vector<int32_t> GetGachaPickUpList();
    std::vector<GachaRateData> GetGachaRateList();

private:
    void Turn(int32_t pages);
    static std::vector<GachaRateData> GetGachaNormalRateDatas(const GachaData& gacha);
    std::vector<GachaRateData> GetGachaLineUpRateDatas(const GachaData& gacha);

    std::vector<std::shared_ptr<GachaData>> m_gachaDatas;
    std::map<int32_t, std::shared_ptr<GachaChoice>> m_dicCustom;
    int32_t m_gachaOrder = 0;
};
