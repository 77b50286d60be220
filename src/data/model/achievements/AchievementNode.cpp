#include "data/model/achievements/AchievementNode.h"

#include "core/ids/account.h"
#include "core/text/StringFormatter.h"
#include "data/model/achievements/AchievementData.h"
#include "data/tables/events/ContentsUnlockTable.h"
#include "lobby/achievements/AchievementManager.h"

float AchievementNode::ProgressValue() const
{
    return MaxCount() > 0 ? static_cast<float>(ReachedCount()) / static_cast<float>(MaxCount()) : 1;
}

std::string AchievementNode::PercentString() const
{
    const int64_t percent = MaxCount() > 0 ? int64_t{ReachedCount()} * 100 / MaxCount() : 100;
    return FormatTag("System.Corvane.Achievement.UI.Value.Percent.01.Name", percent);
}

std::string AchievementNode::CountString() const
{
    return FormatTag("System.Corvane.Achievement.UI.Value.Count.02.Name", ReachedCount(), MaxCount());
}

void AchievementNode::UpdatePrevState()
{
    const AchievementState state = State();
    if (PrevState != AchievementState::Lock && state == AchievementState::Lock)
        ForgetUnlockEffect();
    PrevState = state;
}

void AchievementNode::MarkOpenedDependants() const
{
    if (!m_unlockDataList.empty() || !m_unlockGroupDataList.empty())
        AchievementManager::Instance()->UpdateUnlockData(m_unlockDataList, m_unlockGroupDataList);
}

bool AchievementNode::IsOpenedBy(AchievementOpenType openType, int32_t openTypeIndex)
{
    switch (openType) {
    case AchievementOpenType::None: return true;
    case AchievementOpenType::ContentsUnlock: return TableData::ContentsUnlockTable::IsOpen(openTypeIndex);
    case AchievementOpenType::AchievementComplete: {
        const auto prerequisite = AchievementManager::Instance()->GetDataByIndex(openTypeIndex);
        return prerequisite && prerequisite->IsComplete();
    }
    default: return false;
    }
}
