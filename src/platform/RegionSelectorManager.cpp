#include "platform/RegionSelectorManager.h"

#include "app/ui/UIManager.h"
#include "core/diagnostics/NotBuilt.h"
#include "engine/system/Settings.h"
#include "modes/region/UIPopup_RegionSelector.h"

REGISTER(RegionSelectorManager);

static constexpr std::string_view SaveRegionKey = "regionServer";
static constexpr int32_t REGIONSELECTOR_HELPINDEX = 10014;

// A latency on the border belongs to the better grade.
static constexpr int32_t GradeLimits[] = {50, 100, 150};

int32_t RegionSelectorManager::GetIndexByLatency(int32_t latency)
{
    const auto grade = std::ranges::find_if(GradeLimits, [&](int32_t limit) { return latency <= limit; });
    return 3 - static_cast<int32_t>(grade - std::begin(GradeLimits));
}

float RegionSelectorManager::GetFillAmountByLatency(int32_t latency)
{
    return 0.25f * static_cast<float>(GetIndexByLatency(latency) + 1);
}

void RegionSelectorManager::SetRegionServerInfos(RegionSelector::RegionList regions)
{
    m_regionServerInfoList = std::move(regions);
    m_selectedRegionID = -1;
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

// --- The lobby connection and the probes, which measure latency ---

void RegionSelectorManager::OnClickChangeRegionConfirm()
{
    return NotBuilt("RegionSelectorManager::OnClickChangeRegionConfirm");
}

void RegionSelectorManager::ChangeServerSuccess()
{
    return NotBuilt("RegionSelectorManager::ChangeServerSuccess");
}

void RegionSelectorManager::StartLatencyCheck()
{
    return NotBuilt("RegionSelectorManager::StartLatencyCheck");
}

void RegionSelectorManager::StopNonSelectedServerLatencyCheck()
{
    return NotBuilt("RegionSelectorManager::StopNonSelectedServerLatencyCheck");
}
