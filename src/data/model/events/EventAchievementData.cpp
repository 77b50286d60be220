#include "data/model/events/EventAchievementData.h"

#include "core/ids/account.h"
#include "core/time/DateTimeExts.h"
#include "data/model/FindShared.h"
#include "data/model/achievements/AchievementGroupData.h"
#include "data/tables/events/AchievementGroupTable.h"
#include "data/tables/events/AchievementTable.h"
#include "data/tables/events/EventAchievementProto.h"

#include <tuple>

EventAchievementData::EventAchievementData(const EventAchievementProto* tableData) : TableData(tableData)
{
    if (!tableData)
        return;
    m_group = std::make_shared<AchievementGroupData>(TableData::AchievementGroupTable::GetEventGroupData(GroupIndex()));

    // Unlike a category, an event page also lists the rows that are marked as unused.
    for (const AchievementProto* row : TableData::AchievementTable::FindGroup(GroupIndex()))
        DataList.push_back(std::make_shared<AchievementData>(row, m_group.get()));
}

const EventAchievementProto& EventAchievementData::Row() const
{
    static const EventAchievementProto none;
    return TableData ? *TableData : none;
}

int32_t EventAchievementData::Index() const
{
    return Row().index();
}

int32_t EventAchievementData::GroupIndex() const
{
    return Row().achievementGroupIndex;
}

int32_t EventAchievementData::HelpIndex() const
{
    return Row().helpIndex;
}

std::string EventAchievementData::Name() const
{
    return Row().Name();
}

std::string EventAchievementData::Desc() const
{
    return Row().Desc();
}

const std::string& EventAchievementData::TexturePath() const
{
    return Row().eventBG;
}

bool EventAchievementData::IsOpen() const
{
    return Row().IsOpen();
}

bool EventAchievementData::EventEnd() const
{
    return DateTimeExts::IsTimePassed(Row().CloseTime());
}

void EventAchievementData::SortList()
{
    std::ranges::stable_sort(DataList, {}, [](const auto& data) {
        return std::tuple(!data->HasGetReward, data->IsComplete(), data->Order(), data->Index());
    });
}

bool EventAchievementData::HasGetRewardData() const
{
    return std::ranges::any_of(
        DataList, [](const auto& data) { return data->IsEventData && data->State() == AchievementState::GetReward; });
}

// --- Nothing calls these yet ---

std::shared_ptr<AchievementData> EventAchievementData::GetAchievementData(int32_t index) const
{
    return FindShared(DataList, index, &AchievementData::Index);
}
