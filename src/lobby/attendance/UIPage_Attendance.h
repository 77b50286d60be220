#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "lobby/events/RewardTrackCell.h"
#include "net/web/WebCall.h"

class AttendanceData;
struct AttendanceRewardData;
struct AttendanceRewardResponse;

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
class UIPage_Attendance : public UIBase {
public:
    // `refreshPage` runs when the player tries to claim a reward of an event that has ended.
    void SetCallback(Then<> refreshPage) { onRefreshPage = std::move(refreshPage); }

    // Scrolls to the current day. An event that isn't known leaves the page empty.
    void SetData(int32_t attendanceIndex);

    // Does nothing while another claim is under way.
    void OnGetReward(int32_t rewardIndex);

private:
    void SetRewardList();
    void ReceiveReward(AttendanceData& attendance, int32_t rewardIndex, const AttendanceRewardResponse& reply,
                       Visit visit);

    Then<> onRefreshPage;
    std::shared_ptr<AttendanceData> m_attendanceData;
    WebCall m_claim;

    Child<ScrollGrid> m_scrollView;
    Child<RawImage> m_rawBg;
    Child<Text> m_txtAttendanceName;
    Child<Text> m_txtAttendanceDesc;
    FIELDS_OF(UIPage_Attendance, UIBase, m_scrollView, m_rawBg, m_txtAttendanceName, m_txtAttendanceDesc)
};
