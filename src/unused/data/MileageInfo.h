#pragma once
#include <cstdint>

// What it takes to earn a mileage reward.
struct MileageCondition {
    bool useMileage = false;
    int32_t needValue = 0;
    int32_t rewardGroupIndex = 0;
};

namespace GameData {
// A read-only mileage reward condition.
class MileageInfo {
public:
    MileageInfo(bool useMileage, int32_t needValue, int32_t rewardGroupIndex)
        : m_condition{useMileage, needValue, rewardGroupIndex}
    {}

    bool UseMileage() const { return m_condition.useMileage; }

    int32_t NeedValue() const { return m_condition.needValue; }

    int32_t RewardGroupIndex() const { return m_condition.rewardGroupIndex; }

private:
    MileageCondition m_condition;
};
} // namespace GameData
