#include "data/tables/events/ContentsUnlockProto.h"

#include "core/text/StringFormatter.h"
#include "data/model/achievements/AchievementData.h"
#include "economy/jewels/AccountJewelManager.h"
#include "lobby/achievements/AchievementManager.h"

namespace TAV::Table::Protocol {
bool ContentsUnlockProto::IsOpen() const
{
    if (unlockType == ByMasteryLevel)
        return AccountJewelManager::Instance()->MasteryLevel >= unlockValue;
    if (unlockType != ByAchievement)
        return false;
    const auto achievement = AchievementManager::Instance()->GetDataByIndex(unlockValue);
    return achievement && achievement->IsComplete();
}

std::string ContentsUnlockProto::UnlockSystemMsg() const
{
    if (unlockType == ByMasteryLevel)
        return FormatTag(unlockStringTypeLong, unlockValue);
    if (unlockType != ByAchievement)
        return {};
    const auto achievement = AchievementManager::Instance()->GetDataByIndex(unlockValue);
    return FormatTag(unlockStringTypeLong, achievement ? achievement->Name() : "",
                     achievement ? achievement->Desc : "");
}

std::string ContentsUnlockProto::UnlockShortMsg() const
{
    if (unlockType == ByMasteryLevel)
        return FormatTag(unlockStringTypeShort, unlockValue);
    if (unlockType != ByAchievement)
        return {};
    const auto achievement = AchievementManager::Instance()->GetDataByIndex(unlockValue);
    return FormatTag(unlockStringTypeShort, achievement ? achievement->Desc : "");
}
} // namespace TAV::Table::Protocol
