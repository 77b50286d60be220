#include "data/model/achievements/AchievementGroupData.h"

#include "app/messages/MessageDispatcher.h"
#include "app/settings/LocalPrefsManager.h"
#include "core/ids/account.h"
#include "core/text/StringFormatter.h"
#include "data/model/FindShared.h"
#include "data/model/achievements/AchievementLists.h"
#include "data/tables/events/AchievementGroupProto.h"
#include "data/tables/events/AchievementTable.h"
#include "lobby/achievements/AchievementManager.h"

AchievementGroupData::AchievementGroupData(const AchievementGroupProto* tableData) : TableData(tableData)
{
    if (!tableData)
        return;
    for (const AchievementProto* row : InDisplayOrder(TableData::AchievementTable::FindGroup(Index())))
        DataList.push_back(std::make_shared<AchievementData>(row, this));
    UIDataList = CutIntoLines<AchievementUIData>(DataList, splitCount);
    UpdateData();
}

const AchievementGroupProto& AchievementGroupData::Row() const
{
    static const AchievementGroupProto none;
    return TableData ? *TableData : none;
}

int32_t AchievementGroupData::Index() const
{
    return TableData ? TableData->index() : -1;
}

const std::string& AchievementGroupData::Icon() const
{
    return Row().achievementGroupIcon;
}

std::string AchievementGroupData::Name() const
{
    return FormatTag(Row().achievementGroupName);
}

AchievementOpenType AchievementGroupData::OpenType() const
{
    return Row().openType;
}

AchievementCategory AchievementGroupData::Category() const
{
    return Row().achievementCategoryIndex;
}

bool AchievementGroupData::IsEventData() const
{
    return Row().isEvent == 1;
}

std::shared_ptr<AchievementGroupData> AchievementGroupData::PrerequisiteGroup() const
{
    if (OpenType() != AchievementOpenType::AchievementGroupComplete &&
        OpenType() != AchievementOpenType::AchievementGroupCompleteCount)
        return nullptr;
    return AchievementManager::Instance()->GetGroupDataByIndex(Row().openTypeIndex);
}

bool AchievementGroupData::IsOpen() const
{
    const auto prerequisite = PrerequisiteGroup();
    if (!prerequisite)
        return IsOpenedBy(OpenType(), Row().openTypeIndex);
    if (OpenType() == AchievementOpenType::AchievementGroupComplete)
        return prerequisite->IsComplete();
    return prerequisite->CompleteCount >= Row().openTypeCount;
}

bool AchievementGroupData::IsGetRewardState() const
{
    return std::ranges::any_of(DataList, [](const auto& data) { return data->HasGetReward && data->IsComplete(); });
}

AchievementState AchievementGroupData::State() const
{
    if (IsGetRewardState())
        return AchievementState::GetReward;
    if (IsComplete())
        return AchievementState::Complete;
    return IsOpen() ? AchievementState::Open : AchievementState::Lock;
}

bool AchievementGroupData::HasLinkData() const
{
    return OpenType() == AchievementOpenType::AchievementGroupComplete && PrerequisiteGroup();
}

std::shared_ptr<AchievementData> AchievementGroupData::GetLobbyDefaultData() const
{
    for (const auto& data : DataList)
        if (data->DisplayLobby() && !data->IsComplete())
            return data;
    return nullptr;
}

void AchievementGroupData::UpdateData()
{
    CompleteCount = static_cast<int32_t>(std::ranges::count_if(DataList, &AchievementData::IsComplete));
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UIRefresh_AchievementGroup, Index());
    MarkOpenedDependants();
    UpdatePrevState();
}

void AchievementGroupData::SetUnlockDataList()
{
    std::shared_ptr<AchievementNode> prerequisite = PrerequisiteGroup();
    if (OpenType() == AchievementOpenType::AchievementComplete)
        prerequisite = AchievementManager::Instance()->GetDataByIndex(Row().openTypeIndex);
    if (prerequisite)
        prerequisite->SetUnlockGroupData(this);
    for (const auto& data : DataList)
        data->SetUnlockDataList();
}

void AchievementGroupData::ForgetUnlockEffect() const
{
    LocalPrefsManager::SetAchievementGroupUnlockFlag(Index(), false);
}

// --- Nothing calls these yet ---

int32_t AchievementGroupData::Order() const
{
    return Row().order;
}

std::shared_ptr<AchievementData> AchievementGroupData::GetDataByIndex(int32_t index) const
{
    return FindShared(DataList, index, &AchievementData::Index);
}

std::vector<std::shared_ptr<AchievementData>> AchievementGroupData::GetCompleteData() const
{
    std::vector<std::shared_ptr<AchievementData>> complete;
    std::ranges::copy_if(DataList, std::back_inserter(complete), &AchievementData::IsComplete);
    return complete;
}
