#include "data/model/events/BattlePassData.h"

#include "core/text/StringExts.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/PassMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/events/PassMainTable.h"
#include "data/tables/events/PassRewardGroupTable.h"
#include "economy/inventory/ItemInventory.h"

#include <algorithm>

EventRewardData::EventRewardData(const PassRewardGroupProto& row)
    : Index(row.index()), Level(row.rewardLv), RewardIndex(row.rewardIndex), IsFree(row.IsFree())
{}

void EventRewardData::SetBattlePassInfo(int32_t level, int32_t exp, int32_t maxExp)
{
    PassLevel = level;
    RewardExp = exp;
    RewardMaxExp = maxExp;
}

void EventRewardData::SetState(bool isUpgrade, bool isReceived)
{
    IsLock = !IsFree && !isUpgrade;
    IsGet = PassLevel >= Level && !isReceived;
    IsComplete = PassLevel >= Level && isReceived;
}

std::shared_ptr<BattlePassData> BattlePassData::Create(const PassInfo& info)
{
    const PassMainProto* row = TableData::PassMainTable::Find(info.passMainIndex);
    return row ? std::make_shared<BattlePassData>(*row, info) : nullptr;
}

BattlePassData::BattlePassData(const PassMainProto& battlePass, const PassInfo& info)
    : OpenTime(battlePass.OpenTime()), CloseTime(battlePass.CloseTime()), m_battlePass(&battlePass),
      m_rewardList(TableData::PassRewardGroupTable::GetRewardList(battlePass.passRewardGroup))
{
    SetPassInfo(info);
}

int32_t BattlePassData::PassIndex() const
{
    return m_battlePass->index();
}

int32_t BattlePassData::MissionGroup() const
{
    return m_battlePass->missionGroup;
}

int32_t BattlePassData::WeeklyMaxPoint() const
{
    return m_battlePass->weeklyLimitedExp;
}

std::string BattlePassData::PassName() const
{
    return m_battlePass->Name();
}

std::string BattlePassData::PassSubName() const
{
    return m_battlePass->SubName();
}

const std::string& BattlePassData::PassBg() const
{
    return m_battlePass->backgroundImage;
}

bool BattlePassData::PassBgPosition() const
{
    return m_battlePass->BgPositionUP();
}

int32_t BattlePassData::ShopUpgradeIndex() const
{
    return m_battlePass->purchaseUpgradeIndex;
}

int32_t BattlePassData::ShopPointBuyIndex() const
{
    return m_battlePass->purchaseExpIndex;
}

int32_t BattlePassData::RewardGroup() const
{
    return m_battlePass->passRewardGroup;
}

int32_t BattlePassData::BenefitGroup() const
{
    return m_battlePass->passBenefitGroup;
}

const std::string& BattlePassData::UpgradeBg() const
{
    return m_battlePass->purchaseUpgradeBg;
}

bool BattlePassData::IsOpen() const
{
    return DateTimeExts::IsInServerTime(OpenTime, CloseTime);
}

void BattlePassData::SetPassInfo(const PassInfo& info)
{
    m_getRewardList = StringExts::SplitToIntList(info.rewardPassList, ",");
    SetPassLevelData();
    CheckPassUpgrade();
    SetEventRewardData();
    WeeklyPoint = info.weeklyAcquireExp;

    // A record may leave the times out.
    if (info.startTime != 0)
        OpenTime = DateTimeExts::ToDateTime(info.startTime);
    if (info.endTime != 0)
        CloseTime = DateTimeExts::ToDateTime(info.endTime);
}

void BattlePassData::SetPassLevelData()
{
    const int32_t exp = std::max(0, MyInfo::ItemInventory()->GetItemCount(m_battlePass->passExpItem));
    int32_t levelStart = 0;
    PassLevel = 0;
    for (const PassRewardGroupProto* row : m_rewardList) {
        if (exp < row->passRewardExp) {
            PassExp = exp - levelStart;
            PassNextExp = row->passRewardExp - levelStart;
            PassExpSliderValue = static_cast<float>(exp) / static_cast<float>(row->passRewardExp);
            return;
        }
        PassLevel = row->rewardLv;
        levelStart = row->passRewardExp;
    }
    PassExp = 0;
    PassNextExp = 0;
    PassExpSliderValue = m_rewardList.empty() ? 0 : 1;
}

void BattlePassData::CheckPassUpgrade()
{
    IsUpgrade = MyInfo::ItemInventory()->GetItemCount(m_battlePass->passUpgradeItem) > 0;
}

void BattlePassData::SetEventRewardData()
{
    m_eventRewardList.clear();
    for (const PassRewardGroupProto* row : m_rewardList) {
        auto reward = std::make_shared<EventRewardData>(*row);
        reward->CheckLast(row == m_rewardList.back());
        reward->SetBattlePassInfo(PassLevel, PassExp, PassNextExp);
        reward->SetState(IsUpgrade, std::ranges::count(m_getRewardList, row->index()) > 0);
        m_eventRewardList.push_back(std::move(reward));
    }
}

void BattlePassData::SetRewardCallback(const std::function<void(int32_t)>& claim)
{
    for (const auto& reward : m_eventRewardList)
        if (reward->IsGet)
            reward->SetAction(claim);
}

bool BattlePassData::IsGetReward() const
{
    return std::ranges::any_of(m_eventRewardList, [](const auto& reward) { return reward->IsGet && !reward->IsLock; });
}
