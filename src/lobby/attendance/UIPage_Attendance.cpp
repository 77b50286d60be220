#include "lobby/attendance/UIPage_Attendance.h"

#include "core/ids/lobby.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/messages/AttendanceMessages.h"
#include "data/model/events/AttendanceData.h"
#include "data/tables/events/AttendanceRewardTable.h"
#include "lobby/events/EventPageManager.h"
#include "lobby/events/EventWidgets.h"
#include "lobby/frame/NewMarkManager.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"

REGISTER(UIUnit_AttendanceReward);
REGISTER(UIPage_Attendance);

void UIUnit_AttendanceReward::UpdateContent(const std::shared_ptr<AttendanceRewardData>& slot)
{
    m_data = slot;
    m_txtDay->text = FormatTag("System.Corvane.Attendance_DayCount.Name", slot->Day);
    m_objCurrentDay->SetActive(slot->AttendanceDay == slot->Day);
    ShowBarHalves(slot->Day != 1, !slot->IsLast);
    FillBar(slot->AttendanceDay >= slot->Day ? 1 : 0, slot->AttendanceDay > slot->Day ? 1 : 0);
    ShowReward(slot->RewardIndex);
    m_objGet->SetActive(slot->IsGet);
    m_objComplete->SetActive(slot->IsComplete);
}

void UIUnit_AttendanceReward::OnClickGetReward()
{
    // The action may refill this cell, so the slot is held here.
    const std::shared_ptr<AttendanceRewardData> slot = m_data;
    if (slot && slot->IsGet && slot->onAction)
        slot->onAction(slot->Index);
}

UIPage_Attendance::UIPage_Attendance()
    : RewardTrackPage({.hasEnded = "System.Attendance_Notice_AlreadyEnd.Name",
                       .rewardTitle = "System.Corvane.EventReward_00.Name",
                       .rewardText = "System.Corvane.EventReward_01.Name",
                       .rewardSound = StringDefine::GetAttendanceRewardSoundPath})
{}

void UIPage_Attendance::SetData(int32_t attendanceIndex)
{
    m_attendanceData = EventPageManager::Instance()->GetAttendanceInfo(attendanceIndex);
    const AttendanceData* attendance = m_attendanceData.get();
    EventWidgets::LoadBackground(m_rawBg, attendance ? attendance->BgPath() : "");
    m_txtAttendanceName->text = attendance ? attendance->Name() : "";
    m_txtAttendanceDesc->text = attendance ? attendance->Desc() : "";
    m_scrollView->object->SetActive(attendance != nullptr);
    if (!attendance)
        return;
    SetRewardList();
    m_scrollView->JumpTo(static_cast<float>(attendance->Day) - 1);
}

void UIPage_Attendance::SetRewardList()
{
    m_attendanceData->SetCallback(Then<int32_t>{this, [this](int32_t rewardIndex) { OnGetReward(rewardIndex); }});
    m_scrollView->SetContents<UIUnit_AttendanceReward>(m_attendanceData->GetRewardList());
}

bool UIPage_Attendance::HasEnded() const
{
    return !m_attendanceData->IsOpen();
}

void UIPage_Attendance::UpdateNewMark()
{
    NewMarkManager::Instance()->Register(NewMarkUIType::Attendance,
                                         EventPageManager::Instance()->IsAttendanceNewMark());
}

WebCall UIPage_Attendance::SendClaim(int32_t rewardIndex)
{
    const auto received = [this, attendance = m_attendanceData, rewardIndex](const AttendanceRewardResponse& reply) {
        if (reply.attendanceInfo && IsAbout(reply.attendanceInfo->attendanceIndex, attendance->Index()))
            attendance->SetRewardList(reply.attendanceInfo->rewardIndexList);
        const AttendanceRewardProto* row = TableData::AttendanceRewardTable::Find(rewardIndex);
        ShowClaimed(attendance == m_attendanceData, AccountCalls::ParseAttendanceReward(reply),
                    row ? std::optional(row->attendanceRewardStep) : std::nullopt);
    };
    return NetworkManager::WEB<AccountCalls>()->SendAttendanceReward(m_attendanceData->Index(), rewardIndex,
                                                                     {this, received});
}
