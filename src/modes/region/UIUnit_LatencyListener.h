#pragma once
#include "app/ui/UIBase.h"
#include "engine/base/Event.h"
#include "net/realtime/RegionServerInfo.h"

class UIUnit_Region;

// Lets the UIUnit_Region beside it follow the region that the player uses.
class UIUnit_LatencyListener : public UIBase {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnChangeRegion();
    void UpdateContents();

    Ref<UIUnit_Region> m_region;
    std::shared_ptr<RegionSelector::RegionServerInfo> m_serverInfo; // null: none was chosen yet
    Subscription m_changes, m_samples;
    FIELDS_OF(UIUnit_LatencyListener, UIBase)
};
