#pragma once
#include "core/diagnostics/NotBuilt.h"
#include "core/patterns/ComponentSingleton.h"
#include "core/time/DateTime.h"

struct AttendanceInfo;
struct PassInfo;

// Keeps the account's attendance events and battle passes.
class EventPageManager : public ComponentSingleton<EventPageManager> {
public:
    // Tells whether an upgraded pass grants its benefits.
    bool IsBattlePassBenefit() const;

    // Returns the pass whose upgrade grants the benefits, or 0.
    int32_t GetBattlePassIndexByBenefit() const;

    DateTime GetBattlePassBenefitEndTime() const;

    // Tells whether the event popup has any tab.
    bool IsOpenEventPage() const;

    // These tell whether there is something to collect: in any open event or pass, or in that of the index.
    bool IsAttendanceNewMark() const;
    bool IsAttendanceNewMark(int32_t index) const;
    bool IsBattlePassNewMark() const;
    bool IsBattlePassNewMark(int32_t index) const;

    // Adds the tabs of the event achievements.
    void CheckEventTable();

    void Initialize() { return NotBuilt("EventPageManager::Initialize"); }

    void AddAttendanceData(const AttendanceInfo&) { return NotBuilt("EventPageManager::AddAttendanceData"); }

    void AddBattlePassData(const PassInfo&) { return NotBuilt("EventPageManager::AddBattlePassData"); }

    FIELDS_OF(EventPageManager, Component)
};
