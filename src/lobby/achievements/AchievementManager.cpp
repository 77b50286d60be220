#include "lobby/achievements/AchievementManager.h"

#include "core/diagnostics/NotBuilt.h"
#include "data/model/achievements/AchievementData.h"

REGISTER(AchievementManager);

void AchievementManager::UpdateData(const AchievementInfo&)
{
    return NotBuilt("AchievementManager::UpdateData");
}

void AchievementManager::UpdateData(std::span<const AchievementInfo>)
{
    return NotBuilt("AchievementManager::UpdateData");
}

bool AchievementManager::IsOnlyCheckClientData(const AchievementData&) const
{
    return NotBuilt("AchievementManager::IsOnlyCheckClientData", false);
}

std::shared_ptr<AchievementData> AchievementManager::GetDataByIndex(int32_t) const
{
    return NotBuilt("AchievementManager::GetDataByIndex", nullptr);
}

std::shared_ptr<AchievementGroupData> AchievementManager::GetGroupDataByIndex(int32_t) const
{
    return NotBuilt("AchievementManager::GetGroupDataByIndex", nullptr);
}

void AchievementManager::UpdateUnlockData(std::span<AchievementData* const>, std::span<AchievementGroupData* const>)
{
    return NotBuilt("AchievementManager::UpdateUnlockData");
}

void AchievementManager::SetShowCompleteNoticeFlag(bool)
{
    return NotBuilt("AchievementManager::SetShowCompleteNoticeFlag");
}

std::vector<AchievementUpdateData> AchievementManager::GetUpdateDataList(const InGameData&) const
{
    return NotBuilt("AchievementManager::GetUpdateDataList", std::vector<AchievementUpdateData>());
}

void AchievementManager::Initialize()
{
    return NotBuilt("AchievementManager::Initialize");
}
