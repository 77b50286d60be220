#include "platform/RegionSelectorManager.h"

#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/tables/system/ConfigTable.h"
#include "engine/system/Application.h"
#include "engine/system/Settings.h"
#include "modes/matching/MatchingController.h"
#include "modes/region/UIPopup_RegionSelector.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/RegionSelectVoriRid.h"

REGISTER(RegionSelectorManager);

static constexpr std::string_view SaveRegionKey = "regionServer";
static constexpr int32_t REGIONSELECTOR_HELPINDEX = 10014;

// A latency on the border belongs to the better grade.
int32_t RegionSelectorManager::GetIndexByLatency(int32_t latency)
{
    if (latency <= TableData::ConfigTable::NetworkStateGreenLatency())
        return 3;
    if (latency <= TableData::ConfigTable::NetworkStateYellowLatency())
        return 2;
    return latency <= TableData::ConfigTable::NetworkStateOrangeLatency() ? 1 : 0;
}

float RegionSelectorManager::GetFillAmountByLatency(int32_t latency)
{
    return 0.25f * static_cast<float>(GetIndexByLatency(latency) + 1);
}

void RegionSelectorManager::SetRegionServerInfos(RegionSelector::RegionList regions)
{
    StopLatencyCheck();
    m_freenets.clear();
    m_regionServerInfoList = std::move(regions);
    m_selectedRegionID = -1;
    m_nextRegionID = -1;
}

std::shared_ptr<RegionSelector::RegionServerInfo> RegionSelectorManager::GetServerInfo(int32_t regionId) const
{
    const auto found = std::ranges::find(m_regionServerInfoList, regionId, &RegionSelector::RegionServerInfo::RegionID);
    return found == m_regionServerInfoList.end() ? nullptr : *found;
}

int32_t RegionSelectorManager::SavedRegion()
{
    return Settings::GetInt(SaveRegionKey, -1);
}

void RegionSelectorManager::SetSavedRegion(int32_t regionId)
{
    Settings::Set(SaveRegionKey, regionId);
    Settings::Flush();
}

void RegionSelectorManager::DeleteSavedRegion()
{
    Settings::Delete(SaveRegionKey);
}

void RegionSelectorManager::RegionServerSelect(int32_t regionId, std::string_view countryCode,
                                               std::string_view cityCode)
{
    if (const auto region = GetServerInfo(regionId))
        Select(*region);
    else
        RegionServerFirstSelect(countryCode, cityCode);
}

void RegionSelectorManager::RegionServerFirstSelect(std::string_view countryCode, std::string_view cityCode)
{
    // The city counts only in a region that serves the country. Among equals the first one wins.
    const auto best = std::ranges::max_element(m_regionServerInfoList, {}, [&](const auto& region) {
        if (!region->FindRegion(countryCode))
            return 0;
        return region->FindCityCode(countryCode, cityCode) && region->RegionID() != -1 ? 2 : 1;
    });
    if (best != m_regionServerInfoList.end())
        Select(**best);
}

void RegionSelectorManager::Select(const RegionSelector::RegionServerInfo& chosen)
{
    NetworkManager::SockServerIP = chosen.ServerIP();
    NetworkManager::nServerPort = chosen.ServerPort();
    MarkSelected(chosen.RegionID());
}

void RegionSelectorManager::MarkSelected(int32_t regionId)
{
    for (const auto& region : m_regionServerInfoList)
        region->CheckSelect = region->RegionID() == regionId;
    SetSavedRegion(regionId);
}

// --- The popup ---

void RegionSelectorManager::OpenRegionSelectorUI()
{
    if (m_regionServerInfoList.empty())
        return;
    StartLatencyCheck();
    m_selectedRegionID = SavedRegion();
    UIPopup_RegionSelector::Open(
        {m_regionServerInfoList, REGIONSELECTOR_HELPINDEX, {this, [this] { OnClickChangeRegionConfirm(); }}});
}

void RegionSelectorManager::OnClickRegion(int32_t regionId)
{
    m_selectedRegionID = regionId;
    RefreshView();
}

void RegionSelectorManager::RefreshView()
{
    if (!UIManager::Instance)
        return;
    const Ref<UIPopup_RegionSelector> popup =
        UIManager::Instance->FindComponent<UIPopup_RegionSelector>(eUIType::P_RegionSelector_canvas);
    if (popup && popup->isActive())
        popup->UpdateContents(m_regionServerInfoList);
}

void RegionSelectorManager::KeepRegion()
{
    m_selectedRegionID = -1;
    StopNonSelectedServerLatencyCheck();
}

void RegionSelectorManager::CancelChange()
{
    m_nextRegionID = -1;
    KeepRegion();
}

// --- The lobby connection and the probes, which measure latency ---

void RegionSelectorManager::OnClickChangeRegionConfirm()
{
    if (m_selectedRegionID != -1 && MatchingController::Matching()) {
        KeepRegion();
        return MatchingController::ShowUnableMenuOnMatching();
    }
    const auto region = GetServerInfo(std::exchange(m_selectedRegionID, -1));

    // While a new region doesn't answer, the player may go back to the present one.
    const bool isChanging = m_nextRegionID != -1;
    if (!region || (isChanging ? region->RegionID() == m_nextRegionID : region->CheckSelect))
        return KeepRegion();
    m_nextRegionID = region->RegionID();
    NetworkManager::TCP_UDP()->disconnect(SERVER_GROUP::LOBBY_SERVER);
    NetworkManager::TCP_UDP()->ForceReconnectLobbyServer(region->ServerIP(), region->ServerPort());
}

void RegionSelectorManager::ChangeServerSuccess()
{
    const auto region = GetServerInfo(std::exchange(m_nextRegionID, -1));
    if (!region)
        return;
    Select(*region);
    regionChanged.Raise();
    StopLatencyCheck();
    StartSelectedServerLatencyCheck();
    CNetworkManager::ShowIndicator(false, IndicatorCall::TCP);
}

void RegionSelectorManager::StartProbe(RegionSelector::RegionServerInfo& region)
{
    auto& probe = m_freenets[region.RegionID()];
    if (!probe)
        probe = std::make_shared<RegionSelector::RegionSelectVoriRid>(
            object->Add<VoriRidEngine::CVoriRidEngineService>(), region.ServerIP(), region.ServerPort());
    region.Connect(probe);
    m_startLatencyCheck = true;
}

void RegionSelectorManager::StartLatencyCheck()
{
    for (const auto& region : m_regionServerInfoList)
        StartProbe(*region);
}

void RegionSelectorManager::StartSelectedServerLatencyCheck()
{
    if (const auto region = GetCurrenctRegionServerInfo())
        StartProbe(*region);
}

void RegionSelectorManager::StopLatencyCheck()
{
    m_startLatencyCheck = false;
    for (const auto& region : m_regionServerInfoList)
        region->DisConnect();
}

void RegionSelectorManager::StopNonSelectedServerLatencyCheck()
{
    const int32_t saved = SavedRegion();
    for (const auto& [regionId, probe] : m_freenets)
        if (regionId != saved)
            probe->Disconnect();
}

void RegionSelectorManager::OnCreated()
{
    Application::quitting.Add(this, [this] { StopLatencyCheck(); });
}

void RegionSelectorManager::OnFrame()
{
    if (!m_startLatencyCheck)
        return;
    bool hasSampled = false;
    for (const auto& region : m_regionServerInfoList)
        hasSampled |= region->Update();
    if (hasSampled)
        RefreshView();
}
