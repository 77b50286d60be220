#include "lobby/attendance/UIPage_Attendance.h"

#include "app/popups/Notice.h"
#include "app/sound/SoundManager.h"
#include "core/ids/lobby.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/messages/AttendanceMessages.h"
#include "data/model/events/AttendanceData.h"
#include "data/tables/events/AttendanceRewardTable.h"
#include "lobby/events/EventPageManager.h"
#include "lobby/events/EventWidgets.h"
#include "lobby/frame/NewMarkManager.h"
#include "lobby/rewards/UIPopup_CommonRewardAlarm.h"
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

void UIPage_Attendance::OnGetReward(int32_t rewardIndex)
{
    if (!m_attendanceData || m_claim.IsPending())
        return;
    if (!m_attendanceData->IsPersonal() && !m_attendanceData->IsOpen()) {
        onRefreshPage();
        return Notice("System.Attendance_Notice_AlreadyEnd.Name");
    }
    const auto received = [this, attendance = m_attendanceData, rewardIndex,
                           visit = Visit()](const AttendanceRewardResponse& reply) {
        ReceiveReward(*attendance, rewardIndex, reply, visit);
    };
    m_claim = NetworkManager::WEB<AccountCalls>()->SendAttendanceReward(m_attendanceData->Index(), rewardIndex,
                                                                        {this, received});
}

// The page may show another event by now, or be closed.
void UIPage_Attendance::ReceiveReward(AttendanceData& attendance, int32_t rewardIndex,
                                      const AttendanceRewardResponse& reply, Visit visit)
{
    if (reply.attendanceInfo && reply.attendanceInfo->attendanceIndex == attendance.Index())
        attendance.SetRewardList(reply.attendanceInfo->rewardIndexList);
    if (&attendance == m_attendanceData.get())
        SetRewardList();
    NewMarkManager::Instance()->Register(NewMarkUIType::Attendance,
                                         EventPageManager::Instance()->IsAttendanceNewMark());

    const std::optional<GameData::Goods> goods = AccountCalls::ParseAttendanceReward(reply);
    const AttendanceRewardProto* row = TableData::AttendanceRewardTable::Find(rewardIndex);
    if (!goods || !row || visit.IsOver())
        return;
    UIPopup_CommonRewardAlarm::Open(*goods, FormatTag("System.Corvane.EventReward_00.Name"),
                                    FormatTag("System.Corvane.EventReward_01.Name", row->attendanceRewardStep));
    SoundManager::Instance()->PlaySound(StringDefine::GetAttendanceRewardSoundPath);
}
