#pragma once
#include "core/time/DateTime.h"
#include "data/tables/Fwd.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

struct PassInfo;

// The reward of one level of a battle pass.
struct EventRewardData {
    explicit EventRewardData(const PassRewardGroupProto& row);

    void CheckLast(bool isLast) { IsLast = isLast; }

    void SetBattlePassInfo(int32_t level, int32_t exp, int32_t maxExp);

    // Call SetBattlePassInfo first.
    void SetState(bool isUpgrade, bool isReceived);

    void SetAction(std::function<void(int32_t index)> action) { onAction = std::move(action); }

    // The index of the row, by which the reward is claimed.
    int32_t Index = 0;

    int32_t Level = 0;
    int32_t RewardIndex = 0;
    bool IsLast = false;
    bool IsFree = false;

    // The reward needs the paid upgrade, which the player doesn't have.
    bool IsLock = false;

    // Once its level is reached, a reward is first claimable (IsGet), even while locked, and then received
    // (IsComplete).
    bool IsGet = false;
    bool IsComplete = false;

    // Where the player stood when the record was made.
    int32_t PassLevel = 0;
    int32_t RewardExp = 0;
    int32_t RewardMaxExp = 0;

    std::function<void(int32_t index)> onAction;
};

// A battle pass, which gives rewards for its levels. Its experience and its paid upgrade are items in the player's
// inventory.
class BattlePassData {
public:
    // Returns null when the table doesn't know the pass.
    static std::shared_ptr<BattlePassData> Create(const PassInfo& info);

    BattlePassData(const PassMainProto& battlePass, const PassInfo& info);

    int32_t PassIndex() const;
    int32_t MissionGroup() const;
    int32_t WeeklyMaxPoint() const;
    std::string PassName() const;
    std::string PassSubName() const;
    const std::string& PassBg() const;

    // Tells whether the background is aligned at the top.
    bool PassBgPosition() const;

    // The shop goods that sell the upgrade and the experience.
    int32_t ShopUpgradeIndex() const;
    int32_t ShopPointBuyIndex() const;

    int32_t RewardGroup() const;
    int32_t BenefitGroup() const;
    const std::string& UpgradeBg() const;
    bool IsOpen() const;

    bool IsAllComplete() const { return PassNextExp == 0; }

    // Applies the server's record and reads the inventory again. Pieces of the received list that are no numbers are
    // skipped.
    void SetPassInfo(const PassInfo& info);

    // These two read the experience and the upgrade from the inventory. Call SetEventRewardData after them.
    void SetPassLevelData();
    void CheckPassUpgrade();

    // Makes the rewards anew, without callbacks.
    void SetEventRewardData();

    // Gives the callback to the rewards that are claimable, locked or not.
    void SetRewardCallback(const std::function<void(int32_t index)>& claim);

    const std::vector<std::shared_ptr<EventRewardData>>& GetRewardList() const { return m_eventRewardList; }

    // Tells whether a reward is claimable and not locked.
    bool IsGetReward() const;

    bool IsUpgrade = false;
    int32_t WeeklyPoint = 0;
    int32_t PassLevel = 0;

    // The experience gained within the current level, and the level's span. Both are 0 at the last level.
    int32_t PassExp = 0;
    int32_t PassNextExp = 0;

    // The total experience as a share of the total that the next level needs.
    float PassExpSliderValue = 0;

    DateTime OpenTime;
    DateTime CloseTime;

private:
    const PassMainProto* m_battlePass = nullptr;

    // In table order, which must be that of the levels.
    std::vector<const PassRewardGroupProto*> m_rewardList;

    std::vector<int32_t> m_getRewardList;
    std::vector<std::shared_ptr<EventRewardData>> m_eventRewardList;
};
