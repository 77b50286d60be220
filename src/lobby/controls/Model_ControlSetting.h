#pragma once
#include "data/model/controls/ControlSettingStorage.h"

// The layouts that the player has gone through since the last was loaded, saved or reset.
class Model_ControlSetting {
public:
    void Initialize(ControlSettingStorage layout)
    {
        FirstSettingData = std::move(layout);
        m_history.clear();
        HistoryIndex = -1;
    }

    const ControlSettingStorage& GetCurrentHistory() const
    {
        return HistoryIndex < 0 ? FirstSettingData : m_history[HistoryIndex];
    }

    // Drops the steps that could have been redone. The new layout shows only after LastHistoryIndex.
    void AddHistory(ControlSettingStorage layout)
    {
        m_history.resize(HistoryIndex + 1);
        m_history.push_back(std::move(layout));
    }

    void LastHistoryIndex() { HistoryIndex = static_cast<int32_t>(m_history.size()) - 1; }

    bool CanPrevHistoryIndex() const { return HistoryIndex >= 0; }

    bool CanNextHistoryIndex() const { return HistoryIndex + 1 < std::ssize(m_history); }

    // Both stop at their end of the history.
    void PrevHistoryIndex() { HistoryIndex -= CanPrevHistoryIndex(); }

    void NextHistoryIndex() { HistoryIndex += CanNextHistoryIndex(); }

    bool IsEmptyHistroy() const { return m_history.empty(); }

    // A layout whose steps have all been undone is unchanged.
    bool IsChanged() const { return HistoryIndex != -1; }

private:
    ControlSettingStorage FirstSettingData;
    std::vector<ControlSettingStorage> m_history;

    // -1 stands for FirstSettingData.
    int32_t HistoryIndex = -1;
};
