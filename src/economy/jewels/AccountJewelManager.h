#pragma once
#include "core/ids.h"
#include "core/math/Fixed64.h"
#include "core/patterns/Singleton.h"

#include <memory>
#include <optional>
#include <vector>

struct AccountJewelInfo;
struct AccountJewelInfoResponse;

namespace GameData {
struct AccountJewelStatData;
}

// Holds the account jewel: a bonus to attack, defence and hit points of all fighters, which total mastery unlocks.
class AccountJewelManager : public Singleton<AccountJewelManager> {
public:
    using SubJewelList = std::vector<std::shared_ptr<GameData::AccountJewelStatData>>;

    // A missing record closes the jewel and keeps the levels.
    void SetAccountJewelInfo(const std::optional<AccountJewelInfo>& info);

    void SetMatseryLevel(int32_t level) { MasteryLevel = level; }

    // Stores the total, and asks the server for the jewel if that is still closed although the total unlocks it.
    void CheckOpenAccountJewel(int32_t totalMasteryLevel);

    // Applies a successful reply to that request.
    void ParseAccountJewelInfo(const AccountJewelInfoResponse& reply);

    // Lists Attack, Defence and HP, or nothing before the jewel has opened.
    const SubJewelList& GetSubJewelList() const { return m_subJewelList; }

    int32_t GetSubJewelCount() const { return static_cast<int32_t>(m_subJewelList.size()); }

    // These three answer 0 for a stat that has no sub-jewel.
    int32_t GetSubJewelLevel(AccountJewelStatType type) const;
    Fixed64 GetAccountJewelStatRate(AccountJewelStatType type) const;
    Fixed64 GetStatValue(FighterMasteryStatSlotType slot) const;

    int32_t AccountMainJewelLevel = 0;

    // The total mastery level of all fighters.
    int32_t MasteryLevel = 0;

    bool IsOpenAccountJewel = false;

private:
    const GameData::AccountJewelStatData* FindSubJewel(AccountJewelStatType type) const;

    SubJewelList m_subJewelList;
};
