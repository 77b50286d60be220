#pragma once
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/ScrollGrid.h"
#include "net/realtime/RegionServerInfo.h"

class ColorChanger;

// One region: its name and how quickly messages get there.
class UIUnit_Region : public GridCell {
public:
    void UpdateContent(const std::shared_ptr<RegionSelector::RegionServerInfo>& region);
    void UpdateContent(const RegionSelector::RegionServerInfo& region, bool shortName);

private:
    Child<Text> m_txtName, m_txtLatency;
    Child<Image> m_imgLatency; // a bar
    Child<SceneObject> m_objSelected;
    Ref<ColorChanger> m_nameColorChanger, m_latencyColorChanger;
    FIELDS_OF(UIUnit_Region, GridCell, m_txtName, m_txtLatency, m_imgLatency, m_objSelected, m_nameColorChanger,
              m_latencyColorChanger)
};
