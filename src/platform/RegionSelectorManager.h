#pragma once
#include "core/patterns/ComponentSingleton.h"
#include "net/realtime/RegionServerInfo.h"

// Holds the regions of the lobby server, and which of them the player uses.
class RegionSelectorManager : public ComponentSingleton<RegionSelectorManager> {
public:
    // Latency in milliseconds -> 3 (good) to 0, for colours; and the length of a latency bar.
    static int32_t GetIndexByLatency(int32_t latency);
    static float GetFillAmountByLatency(int32_t latency);

    void SetRegionServerInfos(RegionSelector::RegionList regions);
    std::shared_ptr<RegionSelector::RegionServerInfo> GetServerInfo(int32_t regionId) const;

    std::shared_ptr<RegionSelector::RegionServerInfo> GetCurrenctRegionServerInfo() const
    {
        return GetServerInfo(SavedRegion());
    }

    static int32_t SavedRegion(); // -1: none was chosen yet
    static void SetSavedRegion(int32_t regionId);
    static void DeleteSavedRegion();

    void OpenRegionSelectorUI();
    void OnClickRegion(int32_t regionId);

    bool OnCheckSelectForChange(int32_t regionId) const { return regionId == m_selectedRegionID; }

    void RefreshView();
    void OnClickChangeRegionConfirm();
    void KeepRegion();          // the choice is dropped: a later connection must not take it up
    void ChangeServerSuccess(); // the lobby is connected: from now on to the region that was chosen
    Event<> regionChanged;

    void StartLatencyCheck();
    void StopNonSelectedServerLatencyCheck();

    FIELDS_OF(RegionSelectorManager, Component)
    METHODS(RegionSelectorManager, OpenRegionSelectorUI)

private:
    RegionSelector::RegionList m_regionServerInfoList;
    int32_t m_selectedRegionID = -1; // picked in the popup and not applied yet
};
