#pragma once
#include "core/patterns/ComponentSingleton.h"
#include "net/realtime/RegionServerInfo.h"

// Holds the regions of the lobby server, and which of them the player uses.
class RegionSelectorManager : public ComponentSingleton<RegionSelectorManager> {
public:
    // Grades a latency in milliseconds from 3 (good) to 0. The grade chooses the look of the bar. With 1 the player is
    // warned before a search for a match, and with 0 can't search.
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

    // These set the lobby address and save the region. An unknown id falls back to the choice by country and city.
    void RegionServerSelect(int32_t regionId, std::string_view countryCode, std::string_view cityCode);
    void RegionServerFirstSelect(std::string_view countryCode, std::string_view cityCode);

    void OpenRegionSelectorUI();
    void OnClickRegion(int32_t regionId);

    bool OnCheckSelectForChange(int32_t regionId) const { return regionId == m_selectedRegionID; }

    void RefreshView();
    void OnClickChangeRegionConfirm();

    // Drops what was picked in the popup, and stops measuring the other regions.
    void KeepRegion();

    // Drops a change that waits for the new region's answer: the lobby connects to the present region instead.
    void CancelChange();

    // Runs when the lobby is connected. If the player has confirmed a change, that is the new region.
    void ChangeServerSuccess();
    Event<> regionChanged;

    void StartLatencyCheck();
    void StartSelectedServerLatencyCheck();
    void StopLatencyCheck();
    void StopNonSelectedServerLatencyCheck();

    void OnCreated() override;
    void OnFrame() override;

    FIELDS_OF(RegionSelectorManager, Component)
    METHODS(RegionSelectorManager, OpenRegionSelectorUI)

private:
    void Select(const RegionSelector::RegionServerInfo& chosen);
    void MarkSelected(int32_t regionId);
    void StartProbe(RegionSelector::RegionServerInfo& region);

    // The probes by region, also where two regions have one address: each sample counts for one region only.
    std::map<int32_t, std::shared_ptr<RegionSelector::RegionSelectVoriRid>> m_freenets;

    // Whether the regions are being measured.
    bool m_startLatencyCheck = false;

    RegionSelector::RegionList m_regionServerInfoList;
    int32_t m_selectedRegionID = -1; // picked in the popup and not confirmed yet

    // The region that the player has confirmed, until its lobby server answers.
    int32_t m_nextRegionID = -1;
};
