#include "modes/region/UIUnit_LatencyListener.h"

#include "modes/region/UIUnit_Region.h"
#include "platform/RegionSelectorManager.h"

REGISTER(UIUnit_LatencyListener);

void UIUnit_LatencyListener::OnCreated()
{
    UIBase::OnCreated();
    m_region = object->Get<UIUnit_Region>();
}

void UIUnit_LatencyListener::OnEnabled()
{
    m_changes = RegionSelectorManager::Instance()->regionChanged.Subscribe([this] { OnChangeRegion(); });
    OnChangeRegion();
    UpdateContents();
}

void UIUnit_LatencyListener::OnDisabled()
{
    m_changes.End();
    m_samples.End();
}

// Another region shows with its first sample.
void UIUnit_LatencyListener::OnChangeRegion()
{
    m_samples.End();
    m_serverInfo = RegionSelectorManager::Instance()->GetCurrenctRegionServerInfo();
    if (m_serverInfo)
        m_samples = m_serverInfo->sampled.Subscribe([this] { UpdateContents(); });
}

void UIUnit_LatencyListener::UpdateContents()
{
    const RegionSelector::RegionServerInfo none({});
    m_region->UpdateContent(m_serverInfo ? *m_serverInfo : none, true);
}
