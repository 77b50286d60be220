#include "data/model/events/AttendanceData.h"

#include "core/ids/goods.h"
#include "core/text/StringExts.h"
#include "data/messages/AttendanceMessages.h"
#include "data/tables/events/AttendanceRewardTable.h"
#include "data/tables/events/AttendanceTable.h"

#include <algorithm>

AttendanceRewardData::AttendanceRewardData(const AttendanceRewardProto& row)
    : Index(row.index()), Day(row.attendanceRewardStep), RewardIndex(row.rewardIndex)
{}

void AttendanceRewardData::SetState(bool isReceived, int32_t currentDay)
{
    AttendanceDay = currentDay;
    IsGet = currentDay >= Day && !isReceived;
    IsComplete = currentDay >= Day && isReceived;
}

std::shared_ptr<AttendanceData> AttendanceData::Create(const AttendanceInfo& info)
{
    const AttendanceProto* row = TableData::AttendanceTable::Find(info.attendanceIndex);
    return row ? std::make_shared<AttendanceData>(*row, info) : nullptr;
}

AttendanceData::AttendanceData(const AttendanceProto& attendance, const AttendanceInfo& info)
    : Day(info.stepCount), m_attendance(&attendance),
      m_rewardList(TableData::AttendanceRewardTable::GetRewardList(attendance.attendanceRewardGroup))
{
    SetRewardList(info.rewardIndexList);
}

int32_t AttendanceData::Index() const
{
    return m_attendance->index();
}

std::string AttendanceData::Name() const
{
    return m_attendance->Name();
}

std::string AttendanceData::Desc() const
{
    return m_attendance->Desc();
}

const std::string& AttendanceData::BgPath() const
{
    return m_attendance->eventAttendanceBg;
}

bool AttendanceData::IsPersonal() const
{
    return m_attendance->isPersonalType == AttendanceType::Personal;
}

bool AttendanceData::IsOpen() const
{
    return IsPersonal() || m_attendance->IsOpen();
}

void AttendanceData::SetRewardList(std::string_view received)
{
    const std::vector<int32_t> claimed = StringExts::SplitToIntList(received, ",");
    m_attendanceRewardList.clear();
    for (const AttendanceRewardProto* row : m_rewardList) {
        auto reward = std::make_shared<AttendanceRewardData>(*row);
        reward->CheckLast(row == m_rewardList.back());
        reward->SetState(std::ranges::count(claimed, row->index()) > 0, Day);
        m_attendanceRewardList.push_back(std::move(reward));
    }
}

void AttendanceData::SetCallback(const std::function<void(int32_t)>& claim)
{
    for (const auto& reward : m_attendanceRewardList)
        if (reward->IsGet)
            reward->SetAction(claim);
}

bool AttendanceData::IsGetReward() const
{
    return std::ranges::any_of(m_attendanceRewardList, &AttendanceRewardData::IsGet);
}
