#pragma once
#include "core/ids.h"
#include "core/ids/account.h"

#include <string>
#include <vector>

class AchievementData;
class AchievementGroupData;

// What achievements and their groups have in common: they show progress, are opened by others, and open others in turn.
// They point at each other, so they can't be copied, and none may be used once its category or event page is gone.
class AchievementNode {
public:
    AchievementNode(const AchievementNode&) = delete;
    virtual ~AchievementNode() = default;

    virtual AchievementState State() const = 0;
    virtual int32_t MaxCount() const = 0;

    bool IsComplete() const { return ReachedCount() >= MaxCount(); }

    // Progress beyond the goal gives more than 1. With nothing to reach, the progress is 1.
    float ProgressValue() const;
    std::string PercentString() const;
    std::string CountString() const;

    void SetUnlockFalg(bool flag) { ShowUnlock = flag; }

    // These register what this achievement or group opens.
    void SetUnlockData(AchievementData* data) { m_unlockDataList.push_back(data); }

    void SetUnlockGroupData(AchievementGroupData* group) { m_unlockGroupDataList.push_back(group); }

    // Remembers the current state. What has become locked again will play its unlock effect anew.
    void UpdatePrevState();

    // The screen should play the unlock effect.
    bool ShowUnlock = false;

    AchievementState PrevState = AchievementState::Lock;

protected:
    AchievementNode() = default;

    virtual int32_t ReachedCount() const = 0;
    virtual void ForgetUnlockEffect() const = 0;

    // Has the manager mark what the latest progress has opened.
    void MarkOpenedDependants() const;

    // Decides the opening rules that achievements and groups share. Any other rule gives false.
    static bool IsOpenedBy(AchievementOpenType openType, int32_t openTypeIndex);

private:
    std::vector<AchievementData*> m_unlockDataList;
    std::vector<AchievementGroupData*> m_unlockGroupDataList;
};
