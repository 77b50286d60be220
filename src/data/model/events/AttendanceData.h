#pragma once
#include "data/tables/Fwd.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

struct AttendanceInfo;

// The reward of one day of an attendance event.
struct AttendanceRewardData {
    explicit AttendanceRewardData(const AttendanceRewardProto& row);

    void CheckLast(bool isLast) { IsLast = isLast; }

    void SetState(bool isReceived, int32_t currentDay);

    void SetAction(std::function<void(int32_t index)> action) { onAction = std::move(action); }

    // The index of the row, by which the reward is claimed.
    int32_t Index = 0;

    // The number of days that the player must have attended.
    int32_t Day = 0;

    int32_t RewardIndex = 0;
    bool IsLast = false;

    // The number of days that the player has attended.
    int32_t AttendanceDay = 0;

    // Once its day is reached, a reward is first claimable (IsGet) and then received (IsComplete).
    bool IsGet = false;
    bool IsComplete = false;

    std::function<void(int32_t index)> onAction;
};

// An event that gives one reward for each day on which the player comes.
class AttendanceData {
public:
    // Returns null when the table doesn't know the event.
    static std::shared_ptr<AttendanceData> Create(const AttendanceInfo& info);

    AttendanceData(const AttendanceProto& attendance, const AttendanceInfo& info);

    int32_t Index() const;
    std::string Name() const;
    std::string Desc() const;
    const std::string& BgPath() const;
    bool IsPersonal() const;

    // A personal attendance is always open.
    bool IsOpen() const;

    // Makes the rewards anew, without callbacks. `received` names those already claimed, with commas between; pieces
    // that are no numbers are skipped.
    void SetRewardList(std::string_view received);

    // Gives the callback to the rewards that can be claimed.
    void SetCallback(const std::function<void(int32_t index)>& claim);

    const std::vector<std::shared_ptr<AttendanceRewardData>>& GetRewardList() const { return m_attendanceRewardList; }

    // Tells whether a reward can be claimed.
    bool IsGetReward() const;

    // The number of days attended.
    int32_t Day = 0;

private:
    const AttendanceProto* m_attendance = nullptr;
    std::vector<const AttendanceRewardProto*> m_rewardList;
    std::vector<std::shared_ptr<AttendanceRewardData>> m_attendanceRewardList;
};
