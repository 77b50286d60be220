#pragma once
#include "core/patterns/CallbackListener.h"
#include "core/patterns/ComponentSingleton.h"
#include "lobby/events/EventPageTabData.h"

#include <memory>
#include <span>
#include <vector>

class AttendanceData;
class BattlePassData;
struct AttendanceInfo;
struct PassInfo;

// Keeps the account's attendance events and battle passes, and knows which events are running.
class EventPageManager : public ComponentSingleton<EventPageManager> {
public:
    // These replace the events of their kind by those that the server has reported, and rebuild EventData.
    void SetAttendanceList(std::span<const AttendanceInfo> attendances);
    void SetBattlePassList(std::span<const PassInfo> passes);

    // Tells that one of these lists has come.
    CallbackListener<> OnChangedList;

    // A record that names no row of the tables is left out.
    void AddAttendanceData(const AttendanceInfo& info);
    void AddBattlePassData(const PassInfo& info);

    // These return null when the server hasn't reported the event.
    std::shared_ptr<AttendanceData> GetAttendanceInfo(int32_t attendanceIndex) const;
    std::shared_ptr<BattlePassData> GetBattlePassData(int32_t passIndex) const;

    // Rebuilds EventData from the events that run now.
    void CheckEventTable();

    // Tells whether the event popup has any tab.
    bool IsOpenEventPage() const { return !EventData.empty(); }

    // These tell whether there is something to collect: in any open event or pass, or in that of the index.
    bool IsAttendanceNewMark() const;
    bool IsAttendanceNewMark(int32_t index) const;
    bool IsBattlePassNewMark() const;
    bool IsBattlePassNewMark(int32_t index) const;

    // Tells whether an upgraded pass, open or not, grants benefits.
    bool IsBattlePassBenefit() const;

    // Returns the first pass whose upgrade grants benefits, or 0.
    int32_t GetBattlePassIndexByBenefit() const;

    // Returns when the first benefit that raises the action points runs out, or the minimum time when none is in force.
    DateTime GetBattlePassBenefitEndTime() const;

    // Forgets all events and tabs. Nothing calls this yet.
    void Initialize();

    // The tabs of the event popup, in the order of their table.
    std::vector<EventPageTabData> EventData;

    FIELDS_OF(EventPageManager, Component)

private:
    // Fills in what depends on the tab's event. Returns false when that event isn't running.
    bool CompleteTab(EventPageTabData& tab) const;

    std::vector<std::shared_ptr<AttendanceData>> m_attendanceDataList;
    std::vector<std::shared_ptr<BattlePassData>> m_battlePassDataList;
};
