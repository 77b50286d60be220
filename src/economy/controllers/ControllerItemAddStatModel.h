#pragma once
#include <array>
#include <cstdint>

// The stat points that the player has placed, but not confirmed yet. Stats are numbered as ControllerItemStatType.
class ControllerItemAddStatModel {
public:
    using Points = std::array<int32_t, 4>;

    explicit ControllerItemAddStatModel(int32_t statPoints = 0) : RemainPoint(statPoints), m_remainOriPoint(statPoints)
    {}

    // Both return whether a point has moved.
    bool SetStatPlus(int32_t statType)
    {
        if (RemainPoint <= 0)
            return false;
        ++AddStat.at(statType);
        --RemainPoint;
        return true;
    }

    bool SetStatMinus(int32_t statType)
    {
        if (AddStat.at(statType) == 0)
            return false;
        --AddStat.at(statType);
        ++RemainPoint;
        return true;
    }

    void Reset() { *this = ControllerItemAddStatModel(m_remainOriPoint); }

    // In this mode, confirm and cancel stand in the place of the actions.
    bool IsAddStatMode = false;
    int32_t RemainPoint = 0;
    Points AddStat{};

private:
    int32_t m_remainOriPoint = 0;
};
