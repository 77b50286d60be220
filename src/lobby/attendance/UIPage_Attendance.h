#pragma once
#include "lobby/events/RewardTrackCell.h"
#include "lobby/events/RewardTrackPage.h"

class AttendanceData;
struct AttendanceRewardData;

// One day on the track of an attendance event.
class UIUnit_AttendanceReward : public RewardTrackCell {
public:
    void UpdateContent(const std::shared_ptr<AttendanceRewardData>& slot);

private:
    void OnClickGetReward();

    std::shared_ptr<AttendanceRewardData> m_data;

    Child<Text> m_txtDay;
    Child<SceneObject> m_objCurrentDay;
    FIELDS_OF(UIUnit_AttendanceReward, RewardTrackCell, m_txtDay, m_objCurrentDay)
    METHODS(UIUnit_AttendanceReward, OnClickGetReward)
};

// The event popup's page of an attendance event, which has a reward for each day on which the player has come.
class UIPage_Attendance : public RewardTrackPage {
public:
    UIPage_Attendance();

    // Scrolls to the current day. An event that isn't known leaves the page empty.
    void SetData(int32_t attendanceIndex);

private:
    bool CanClaim() const override { return m_attendanceData != nullptr; }

    bool HasEnded() const override;
    WebCall SendClaim(int32_t rewardIndex) override;
    void SetRewardList() override;
    void UpdateNewMark() override;

    std::shared_ptr<AttendanceData> m_attendanceData;

    Child<Text> m_txtAttendanceName;
    Child<Text> m_txtAttendanceDesc;
    FIELDS_OF(UIPage_Attendance, RewardTrackPage, m_txtAttendanceName, m_txtAttendanceDesc)
};
