#include "modes/region/UIUnit_Region.h"

#include "app/widgets/ColorChanger.h"
#include "core/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "platform/RegionSelectorManager.h"

REGISTER(UIUnit_Region);

void UIUnit_Region::UpdateContent(const std::shared_ptr<RegionSelector::RegionServerInfo>& region)
{
    UpdateContent(*region, false);
    m_objSelected->SetActive(RegionSelectorManager::Instance()->OnCheckSelectForChange(region->RegionID()));
}

void UIUnit_Region::UpdateContent(const RegionSelector::RegionServerInfo& region, bool shortName)
{
    const int32_t latency = region.LatencyAverage();
    m_txtName->text = shortName ? region.ServerShortName() : region.ServerName();
    m_txtLatency->text = core::FormatForPlayer("{0}ms", latency);
    m_imgLatency->fillAmount = RegionSelectorManager::GetFillAmountByLatency(latency);

    const int32_t grade = RegionSelectorManager::GetIndexByLatency(latency);
    if (m_nameColorChanger)
        m_nameColorChanger->Change(grade);
    if (m_latencyColorChanger)
        m_latencyColorChanger->Change(grade);
}
