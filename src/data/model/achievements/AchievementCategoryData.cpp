#include "data/model/achievements/AchievementCategoryData.h"

#include "core/ids/account.h"
#include "core/text/StringFormatter.h"
#include "data/model/FindShared.h"
#include "data/model/achievements/AchievementLists.h"
#include "data/tables/events/AchievementCategoryProto.h"
#include "data/tables/events/AchievementGroupTable.h"

AchievementCategoryData::AchievementCategoryData(const AchievementCategoryProto* tableData) : TableData(tableData)
{
    if (!tableData)
        return;
    for (const AchievementGroupProto* row : InDisplayOrder(TableData::AchievementGroupTable::GetDataList(Category())))
        GroupDataList.push_back(std::make_shared<AchievementGroupData>(row));
    GroupUIDataList = CutIntoLines<AchievementGroupUIData>(GroupDataList, splitCount);
}

AchievementCategory AchievementCategoryData::Category() const
{
    return static_cast<AchievementCategory>(TableData ? TableData->index() : 0);
}

std::string AchievementCategoryData::Name() const
{
    return TableData ? FormatTag(TableData->achievementCategoryName) : "";
}

std::string_view AchievementCategoryData::CategorySpriteName() const
{
    switch (Category()) {
    case AchievementCategory::Achievement: return "Icon_BtnAchievements";
    case AchievementCategory::General: return "Icon_BtnGeneral";
    case AchievementCategory::Fighter: return "Icon_BtnFighter";
    case AchievementCategory::Hidden: return "Icon_BtnHidden";
    case AchievementCategory::Practice: return "Icon_BtnPractice";
    default: return {};
    }
}

bool AchievementCategoryData::IsHideAtAllClear() const
{
    return TableData && TableData->hideAfterAllComplete == 1;
}

bool AchievementCategoryData::IsComplete() const
{
    return std::ranges::all_of(GroupDataList,
                               [](const auto& group) { return group->State() == AchievementState::Complete; });
}

bool AchievementCategoryData::IsHide() const
{
    return GroupDataList.empty() || (IsHideAtAllClear() && IsComplete());
}

bool AchievementCategoryData::IsGetRewardState() const
{
    return std::ranges::any_of(GroupDataList, &AchievementGroupData::IsGetRewardState);
}

std::shared_ptr<AchievementGroupData> AchievementCategoryData::GetGroupDataByIndex(int32_t index) const
{
    return FindShared(GroupDataList, index, &AchievementGroupData::Index);
}

void AchievementCategoryData::SetUnlockDataList()
{
    for (const auto& group : GroupDataList)
        group->SetUnlockDataList();
}

// --- Nothing calls these yet ---

bool AchievementCategoryData::HasGetRewardData() const
{
    return std::ranges::any_of(GroupDataList,
                               [](const auto& group) { return !group->IsEventData() && group->IsGetRewardState(); });
}

std::shared_ptr<AchievementGroupData> AchievementCategoryData::GetGroupDataByOrder(int32_t order) const
{
    return FindShared(GroupDataList, order, &AchievementGroupData::Order);
}

std::shared_ptr<AchievementData> AchievementCategoryData::GetDataByIndex(int32_t index) const
{
    for (const auto& group : GroupDataList)
        if (auto data = group->GetDataByIndex(index))
            return data;
    return nullptr;
}

std::vector<std::shared_ptr<AchievementData>> AchievementCategoryData::GetCompleteData() const
{
    std::vector<std::shared_ptr<AchievementData>> complete;
    for (const auto& group : GroupDataList)
        std::ranges::move(group->GetCompleteData(), std::back_inserter(complete));
    return complete;
}
